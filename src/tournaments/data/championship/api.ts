import type {CancelToken} from 'axios';
import {NO_RETRIES, READ_ONLY_POST} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {LifecycleCommand} from './constants/statuses';
import type {Championship, ChampionshipStatus, WithChampionshipId} from './types';

export const championships = zelvanApi.createEndpoint('/championships/v1/championship');
export const championshipV2 = zelvanApi.createEndpoint('/championships/v2/championship');
const service = zelvanApi.createEndpoint('/championships/v1');
const invites = zelvanApi.createEndpoint('/championships/v1/invite');

/** A path of ids and fixed words, none of which can lead elsewhere. */
export const path = (...segments: (string | number)[]): string =>
  segments.map(encodePathSegment).join('/');

type Query = Record<string, unknown>;
type ChampionshipUserArgs = WithChampionshipId & {userId: string};

export type ChampionshipsQuery = Query & {
  offset?: number;
  limit?: number;
  status?: ChampionshipStatus[];
};
export type ChampionshipChanges = Partial<Omit<Championship, 'id'>>;

interface ParticipantMatches {
  participantId: string;
  participantType: string;
  championshipIds: string[];
  limit: number;
  offset: number;
}

const runCommand = (championshipId: string, command: LifecycleCommand) =>
  championships.post(path(championshipId, 'lifecycle', command));
const ban = ({championshipId, userId}: ChampionshipUserArgs) => path(championshipId, 'ban', userId);
const invite = ({championshipId, userId}: ChampionshipUserArgs) =>
  path(championshipId, 'invite', userId);

export const championshipApi = {
  getChampionship: (championshipId: string) => championships.get(path(championshipId)),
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
  updateChampionship: ({championshipId, ...changes}: WithChampionshipId & ChampionshipChanges) =>
    championships.put(path(championshipId), changes),
  copyChampionshipSettings: (
    championshipId: string,
    settings: ChampionshipChanges,
    cancelToken?: CancelToken,
  ) => championships.put(path(championshipId), settings, {cancelToken}),

  startChampionship: ({championshipId}: WithChampionshipId) =>
    runCommand(championshipId, 'startCompetition'),
  cancelChampionship: ({championshipId}: WithChampionshipId) =>
    runCommand(championshipId, 'cancelCompetition'),
  executeChampionshipCommand: ({
    championshipId,
    command,
  }: WithChampionshipId & {command: LifecycleCommand}) => runCommand(championshipId, command),

  createChampionshipBan: (args: ChampionshipUserArgs) => championships.post(ban(args)),
  deleteChampionshipBan: (args: ChampionshipUserArgs) => championships.delete(ban(args)),
  getChampionshipBans: ({championshipId, ...params}: WithChampionshipId & Query) =>
    championships.get(path(championshipId, 'ban'), {params}),

  getChampionshipInvites: ({championshipId, ...params}: WithChampionshipId & Query) =>
    championships.get(path(championshipId, 'invite'), {params}),
  queryChampionshipInvites: ({championshipId, params}: WithChampionshipId & {params?: Query}) =>
    championships.get(path(championshipId, 'invite'), {params}),
  getChampionshipInvite: (args: ChampionshipUserArgs) => championships.get(invite(args)),
  saveChampionshipInvite: (args: ChampionshipUserArgs) => championships.post(invite(args)),
  deleteChampionshipInvite: (args: ChampionshipUserArgs) => championships.delete(invite(args)),
  ignoreChampionshipInvite: (args: ChampionshipUserArgs) =>
    championships.put(`${invite(args)}/ignore`, undefined, NO_RETRIES),
  getUserChampionshipInvites: ({userId, params}: {userId: string; params?: Query}) =>
    invites.get(path('user', userId), {params}),

  createChampionshipScreening: ({championshipId}: WithChampionshipId) =>
    championships.post(path(championshipId, 'screening')),
  validateJoinChecks: (championshipId: string, subscriptionId: string) =>
    championships.get(path(championshipId, 'subscription', subscriptionId, 'validation')),
  getChampionshipConfiguration: () => service.get('configuration'),
  getChampionshipsByIds: (body: Query) =>
    service.post('championships/summary', {...body}, READ_ONLY_POST),
  getChampionshipMatchesForParticipant: ({
    participantId,
    participantType,
    championshipIds,
    limit,
    offset,
  }: ParticipantMatches) =>
    service.get('matches', {
      params: {participantId, participantType, championshipId: championshipIds, limit, offset},
      // One pair for each id, without brackets.
      paramsSerializer: {indexes: null},
    }),
};
