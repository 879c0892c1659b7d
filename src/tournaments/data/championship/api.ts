/*
 * Sends the REST requests about championships, from reading and editing them to bans, invites and
 * matches. The methods of championshipApi build a path below one of the endpoints here, put other
 * arguments into the query or the body, and return the result of the call without handling errors.
 * IDs that go into a path pass through buildPath. Lifecycle commands, bans and single invites have
 * path helpers, so that each of these paths is written only once.
 */
import type {CancelToken} from 'axios';
import {NO_RETRIES, READ_ONLY_POST} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {LifecycleCommand} from './constants/statuses';
import type {Championship, ChampionshipStatus, WithChampionshipId} from './types';

export const championships = zelvanApi.createEndpoint('/championships/v1/championship');
export const championshipV2 = zelvanApi.createEndpoint('/championships/v2/championship');
/**
 * The parent of the other v1 endpoints, for paths that don't start from one championship, such as
 * "championships/summary" and "matches".
 */
const championshipsService = zelvanApi.createEndpoint('/championships/v1');
/**
 * Used to list invites by user: for the user "u1" the path is "/championships/v1/invite/user/u1".
 * The invites of one championship are below that championship instead.
 */
const invites = zelvanApi.createEndpoint('/championships/v1/invite');

/** Joins path segments, and encodes them so that a "/" in an ID can't change the path. */
export const buildPath = (...segments: (string | number)[]): string =>
  segments.map(encodePathSegment).join('/');

type QueryParams = Record<string, unknown>;
type ChampionshipUserArgs = WithChampionshipId & {userId: string};

/**
 * The intersection with QueryParams allows further filters, which are sent under their own names.
 */
export type ChampionshipsQuery = QueryParams & {
  offset?: number;
  limit?: number;
  status?: ChampionshipStatus[];
};
export type ChampionshipChanges = Partial<Omit<Championship, 'id'>>;

interface ParticipantMatchesArgs {
  participantId: string;
  participantType: string;
  championshipIds: string[];
  limit: number;
  offset: number;
}

/**
 * For "c1" and "startCompetition" the path is "c1/lifecycle/startCompetition". The command is part
 * of the path, so no body is sent.
 */
const runLifecycleCommand = (championshipId: string, command: LifecycleCommand) =>
  championships.post(buildPath(championshipId, 'lifecycle', command));
const getBanPath = ({championshipId, userId}: ChampionshipUserArgs) =>
  buildPath(championshipId, 'ban', userId);
const getInvitePath = ({championshipId, userId}: ChampionshipUserArgs) =>
  buildPath(championshipId, 'invite', userId);

export const championshipApi = {
  getChampionship: (championshipId: string) => championships.get(buildPath(championshipId)),
  // `||` also replaces 0, so a limit of 0 is sent as 4. The statuses become one text, for example
  // "join,started", and an empty list becomes undefined, which Axios leaves out of the query.
  getChampionships: (
    {offset, limit, status, ...query}: ChampionshipsQuery,
    cancelToken?: CancelToken,
  ) =>
    championships.get('', {
      params: {
        ...query,
        offset: offset || 0,
        limit: limit || 4,
        status: status?.join(',') || undefined,
      },
      cancelToken,
    }),
  createChampionship: (body: ChampionshipChanges) => championships.post('', body),
  // The ID is taken out of the body and goes into the path. The body holds only the changes that
  // were passed, although this is a PUT.
  updateChampionship: ({championshipId, ...changes}: WithChampionshipId & ChampionshipChanges) =>
    championships.put(buildPath(championshipId), changes),
  // Sends the same kind of PUT as updateChampionship, but takes the ID as its own argument and can
  // be cancelled with a token.
  copyChampionshipSettings: (
    championshipId: string,
    settings: ChampionshipChanges,
    cancelToken?: CancelToken,
  ) => championships.put(buildPath(championshipId), settings, {cancelToken}),

  startChampionship: ({championshipId}: WithChampionshipId) =>
    runLifecycleCommand(championshipId, 'startCompetition'),
  cancelChampionship: ({championshipId}: WithChampionshipId) =>
    runLifecycleCommand(championshipId, 'cancelCompetition'),
  executeChampionshipCommand: ({
    championshipId,
    command,
  }: WithChampionshipId & {command: LifecycleCommand}) =>
    runLifecycleCommand(championshipId, command),

  createChampionshipBan: (args: ChampionshipUserArgs) => championships.post(getBanPath(args)),
  deleteChampionshipBan: (args: ChampionshipUserArgs) => championships.delete(getBanPath(args)),
  // Everything except the ID becomes a query parameter.
  getChampionshipBans: ({championshipId, ...params}: WithChampionshipId & QueryParams) =>
    championships.get(buildPath(championshipId, 'ban'), {params}),

  getChampionshipInvites: ({championshipId, ...params}: WithChampionshipId & QueryParams) =>
    championships.get(buildPath(championshipId, 'invite'), {params}),
  // Makes the same request as getChampionshipInvites, but takes the query as a separate object
  // instead of mixed with the ID.
  queryChampionshipInvites: ({
    championshipId,
    params,
  }: WithChampionshipId & {params?: QueryParams}) =>
    championships.get(buildPath(championshipId, 'invite'), {params}),
  getChampionshipInvite: (args: ChampionshipUserArgs) => championships.get(getInvitePath(args)),
  saveChampionshipInvite: (args: ChampionshipUserArgs) => championships.post(getInvitePath(args)),
  deleteChampionshipInvite: (args: ChampionshipUserArgs) =>
    championships.delete(getInvitePath(args)),
  // The suffix is added to a path that is already encoded. NO_RETRIES has to be the third
  // argument, because the second one is the body, which is left undefined.
  ignoreChampionshipInvite: (args: ChampionshipUserArgs) =>
    championships.put(`${getInvitePath(args)}/ignore`, undefined, NO_RETRIES),
  getUserChampionshipInvites: ({userId, params}: {userId: string; params?: QueryParams}) =>
    invites.get(buildPath('user', userId), {params}),

  createChampionshipScreening: ({championshipId}: WithChampionshipId) =>
    championships.post(buildPath(championshipId, 'screening')),
  validateJoinChecks: (championshipId: string, subscriptionId: string) =>
    championships.get(buildPath(championshipId, 'subscription', subscriptionId, 'validation')),
  getChampionshipConfiguration: () => championshipsService.get('configuration'),
  // The query travels in the body of a POST, as a shallow copy of the argument.
  getChampionshipsByIds: (body: QueryParams) =>
    championshipsService.post('championships/summary', {...body}, READ_ONLY_POST),
  // `championshipIds` is sent under the singular name `championshipId`, which is repeated for each
  // ID.
  getChampionshipMatchesForParticipant: ({
    participantId,
    participantType,
    championshipIds,
    limit,
    offset,
  }: ParticipantMatchesArgs) =>
    championshipsService.get('matches', {
      params: {participantId, participantType, championshipId: championshipIds, limit, offset},
      // Send "championshipId=1&championshipId=2". By default, Axios would name the parameter
      // "championshipId[]".
      paramsSerializer: {indexes: null},
    }),
};
