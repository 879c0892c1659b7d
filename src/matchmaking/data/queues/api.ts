import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import {
  type EntityType,
  PlayerType,
  type QueuePlayerEntry,
  type QueueRecord,
  type UserQueueEntry,
} from './types';

const v1 = zelvanApi.createEndpoint('/queue/v1');
const queues = zelvanApi.createEndpoint('/queue/v1/queue');
const bans = zelvanApi.createEndpoint('/queue/v1/ban');
const players = zelvanApi.createEndpoint('/queue/v1/player');
const v2 = zelvanApi.createEndpoint('/queue/v2', {convertResponseKeys: true});
const playersV2 = zelvanApi.createEndpoint('/queue/v2/player');

interface Answer<T> {
  payload: T;
}

type Fields = Record<string, unknown>;

export interface WithId {
  id: string;
}

export interface WithQueueId {
  queueId: string;
}

/** What a join may say beside who joins: by default one player alone, who leads. */
export interface JoinParams {
  leaderId?: string;
  playerId?: string;
  playerType?: PlayerType;
  userIds?: string[];
  [field: string]: unknown;
}

const id = encodePathSegment;
const path = (...segments: string[]): string => segments.map(id).join('/');
const pipeline = ({queueId}: WithQueueId): string => `/config/${id(queueId)}/pipeline`;
const YAML = 'text/yaml';
const ACCEPT = `${YAML}, application/json`;

export const queueApi = {
  getByEntity: (entityType: EntityType, entityId: string, params: Fields = {}) =>
    queues.get<Answer<QueueRecord[]>>(path(entityType, entityId), {params}),
  getQueue: (queueId: string) => queues.get<Answer<QueueRecord>>(id(queueId)),
  getMatchmaking: ({id: matchmakingId}: WithId) =>
    queues.get<Answer<QueueRecord>>(path('matchmaking', matchmakingId)),
  saveQueue: (queue: Partial<QueueRecord>) => queues.post<Answer<QueueRecord>>('', queue),
  updateQueue: (queue: QueueRecord) => queues.put<Answer<QueueRecord>>(id(queue.id), queue),
  updateQueueFeatures: ({id: queueId, ...features}: WithId & Fields) =>
    queues.put<Answer<QueueRecord>>(`${id(queueId)}/features`, features),
  updateQueuePermissions: ({queueId, permissions}: WithQueueId & {permissions: unknown}) =>
    queues.put<Answer<QueueRecord>>(`${id(queueId)}/permissions`, permissions),
  removeQueue: ({queueId}: WithQueueId) => queues.delete<Answer<unknown>>(id(queueId)),

  getQueueAlgorithms: () => v1.get('/config/algorithms'),
  validateJoinRequirements: (body: unknown) => v1.post('/players/requirements', body),
  validateJoinRequirementsV2: (body: unknown) => v2.post('/players/requirements', body),

  getQueueBan: ({params}: {params?: Fields} = {}) => bans.get('', {params}),
  getQueueBanByEntity: ({
    entityType,
    entityId,
    ...params
  }: {entityType: EntityType; entityId: string} & Fields) =>
    bans.get(path(entityType, entityId), {params}),
  createQueueBan: (ban: Fields) => bans.post('', ban),
  removeQueueBan: ({banId}: {banId: string}) => bans.delete(id(banId)),

  getQueuePipelineConfig: (args: WithQueueId) =>
    v2.get(pipeline(args), {convertResponseKeys: false}),
  getQueuePipelineConfigYAML: (args: WithQueueId) =>
    v2.get<string>(pipeline(args), {headers: {Accept: ACCEPT}}),
  setQueuePipelineConfigYAML: ({
    config,
    changeFrozen,
    ...args
  }: WithQueueId & {config: string; changeFrozen?: boolean}) =>
    v2.put(pipeline(args), config, {
      params: {change_frozen: changeFrozen},
      headers: {'Content-Type': YAML, Accept: ACCEPT},
      convertResponseKeys: false,
      retries: 0,
    }),

  getQueuePlayers: ({queueId, limit}: WithQueueId & {limit?: number}) =>
    players.get(id(queueId), {params: {limit}}),
  joinQueue: ({id: queueId, playerId, ...params}: WithId & {playerId: string} & JoinParams) =>
    players.post<Answer<unknown>>(id(queueId), {
      leaderId: playerId,
      playerId,
      playerType: PlayerType.Solo,
      userIds: [playerId],
      ...params,
    }),
  leaveQueue: (queueId: string, userId: string) =>
    players.delete<Answer<unknown>>(path(queueId, userId)),

  // The worker that follows this list tries again at a pace of its own.
  getUserQueues: (userId: string) =>
    playersV2.get<Answer<UserQueueEntry>>(`user/${id(userId)}`, {retries: 0}),
  leaveAllQueues: (userId: string) => playersV2.delete(`user/${id(userId)}`),
  joinQueuesByEntity: (
    entityType: EntityType,
    entityId: string,
    leaderId: string,
    params: JoinParams = {},
  ) =>
    playersV2.post<Answer<QueuePlayerEntry[]>>('', {
      entityType,
      entityId,
      leaderId,
      playerId: leaderId,
      playerType: PlayerType.Solo,
      userIds: [leaderId],
      ...params,
    }),
  leaveQueuesByEntity: (entityType: EntityType, entityId: string, userId: string) =>
    playersV2.delete<Answer<unknown>>(path(entityType, entityId, userId)),
};
