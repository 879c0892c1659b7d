import type {CancelToken} from 'axios';
import {ONCE, READS} from '#/core/rest/client';
import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {LifecycleCommand} from './constants/statuses';
import type {ByChampionship, Championship, ChampionshipStatus} from './types';

export const championships = zelvanApi.createEndpoint('/championships/v1/championship');
export const championshipV2 = zelvanApi.createEndpoint('/championships/v2/championship');
const service = zelvanApi.createEndpoint('/championships/v1');
const invites = zelvanApi.createEndpoint('/championships/v1/invite');

/** A path of ids and fixed words, none of which can lead elsewhere. */
export const path = (...segments: (string | number)[]): string =>
  segments.map(pathSegment).join('/');

type Query = Record<string, unknown>;
type ByUser = ByChampionship & {userId: string};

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
const ban = ({championshipId, userId}: ByUser) => path(championshipId, 'ban', userId);
const invite = ({championshipId, userId}: ByUser) => path(championshipId, 'invite', userId);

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
  updateChampionship: ({championshipId, ...changes}: ByChampionship & ChampionshipChanges) =>
    championships.put(path(championshipId), changes),
  copyChampionshipSettings: (
    championshipId: string,
    settings: ChampionshipChanges,
    cancelToken?: CancelToken,
  ) => championships.put(path(championshipId), settings, {cancelToken}),

  startChampionship: ({championshipId}: ByChampionship) =>
    runCommand(championshipId, 'startCompetition'),
  cancelChampionship: ({championshipId}: ByChampionship) =>
    runCommand(championshipId, 'cancelCompetition'),
  executeChampionshipCommand: ({
    championshipId,
    command,
  }: ByChampionship & {command: LifecycleCommand}) => runCommand(championshipId, command),

  createChampionshipBan: (args: ByUser) => championships.post(ban(args)),
  deleteChampionshipBan: (args: ByUser) => championships.delete(ban(args)),
  getChampionshipBans: ({championshipId, ...params}: ByChampionship & Query) =>
    championships.get(path(championshipId, 'ban'), {params}),

  getChampionshipInvites: ({championshipId, ...params}: ByChampionship & Query) =>
    championships.get(path(championshipId, 'invite'), {params}),
  queryChampionshipInvites: ({championshipId, params}: ByChampionship & {params?: Query}) =>
    championships.get(path(championshipId, 'invite'), {params}),
  getChampionshipInvite: (args: ByUser) => championships.get(invite(args)),
  saveChampionshipInvite: (args: ByUser) => championships.post(invite(args)),
  deleteChampionshipInvite: (args: ByUser) => championships.delete(invite(args)),
  ignoreChampionshipInvite: (args: ByUser) =>
    championships.put(`${invite(args)}/ignore`, undefined, ONCE),
  getUserChampionshipInvites: ({userId, params}: {userId: string; params?: Query}) =>
    invites.get(path('user', userId), {params}),

  createChampionshipScreening: ({championshipId}: ByChampionship) =>
    championships.post(path(championshipId, 'screening')),
  validateJoinChecks: (championshipId: string, subscriptionId: string) =>
    championships.get(path(championshipId, 'subscription', subscriptionId, 'validation')),
  getChampionshipConfiguration: () => service.get('configuration'),
  getChampionshipsByIds: (body: Query) => service.post('championships/summary', {...body}, READS),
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
