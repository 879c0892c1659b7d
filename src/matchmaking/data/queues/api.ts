/*
 * Turns calls into HTTP requests to the queue service, for queues, bans, pipeline configuration
 * and the players in queues. Methods that address one item build the path from encoded ids and
 * pass the other arguments on as query or body. They return the endpoint's result directly, so
 * state and error handling stay with the caller. Two API versions are used side by side, and the
 * endpoint a method picks decides its URL prefix and default options.
 */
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
/**
 * Calls through this endpoint have their response keys converted unless they pass
 * convertResponseKeys: false themselves.
 */
const v2 = zelvanApi.createEndpoint('/queue/v2', {convertResponseKeys: true});
const playersV2 = zelvanApi.createEndpoint('/queue/v2/player');

interface PayloadResponse<T> {
  payload: T;
}

type UnknownFields = Record<string, unknown>;

export interface WithId {
  id: string;
}

export interface WithQueueId {
  queueId: string;
}

/** Optional fields of a join request. By default, the player joins alone and as the leader. */
export interface JoinParams {
  leaderId?: string;
  playerId?: string;
  playerType?: PlayerType;
  userIds?: string[];
  /**
   * Extra fields are allowed and reach the request body, because both join methods spread their
   * params into it.
   */
  [field: string]: unknown;
}

const encodeId = encodePathSegment;
/**
 * Segments are encoded one by one before joining, so that the slashes between them remain
 * separators.
 */
const joinPath = (...segments: string[]): string => segments.map(encodeId).join('/');
const getPipelinePath = ({queueId}: WithQueueId): string => `/config/${encodeId(queueId)}/pipeline`;
const YAML_TYPE = 'text/yaml';
const ACCEPTED_TYPES = `${YAML_TYPE}, application/json`;

export const queueApi = {
  getByEntity: (entityType: EntityType, entityId: string, params: UnknownFields = {}) =>
    queues.get<PayloadResponse<QueueRecord[]>>(joinPath(entityType, entityId), {params}),
  getQueue: (queueId: string) => queues.get<PayloadResponse<QueueRecord>>(encodeId(queueId)),
  getMatchmaking: ({id: matchmakingId}: WithId) =>
    queues.get<PayloadResponse<QueueRecord>>(joinPath('matchmaking', matchmakingId)),
  saveQueue: (queue: Partial<QueueRecord>) => queues.post<PayloadResponse<QueueRecord>>('', queue),
  updateQueue: (queue: QueueRecord) =>
    queues.put<PayloadResponse<QueueRecord>>(encodeId(queue.id), queue),
  // The id is taken out for the path and the rest is the body: {id: 'q', a: 1} sends {a: 1}.
  updateQueueFeatures: ({id: queueId, ...features}: WithId & UnknownFields) =>
    queues.put<PayloadResponse<QueueRecord>>(`${encodeId(queueId)}/features`, features),
  // The permissions value is itself the body, not wrapped under a key of that name.
  updateQueuePermissions: ({queueId, permissions}: WithQueueId & {permissions: unknown}) =>
    queues.put<PayloadResponse<QueueRecord>>(`${encodeId(queueId)}/permissions`, permissions),
  removeQueue: ({queueId}: WithQueueId) =>
    queues.delete<PayloadResponse<unknown>>(encodeId(queueId)),

  getQueueAlgorithms: () => v1.get('/config/algorithms'),
  validateJoinRequirements: (body: unknown) => v1.post('/players/requirements', body),
  validateJoinRequirementsV2: (body: unknown) => v2.post('/players/requirements', body),

  getQueueBan: ({params}: {params?: UnknownFields} = {}) => bans.get('', {params}),
  // Whatever is passed besides the type and the id becomes the query.
  getQueueBanByEntity: ({
    entityType,
    entityId,
    ...params
  }: {entityType: EntityType; entityId: string} & UnknownFields) =>
    bans.get(joinPath(entityType, entityId), {params}),
  createQueueBan: (ban: UnknownFields) => bans.post('', ban),
  removeQueueBan: ({banId}: {banId: string}) => bans.delete(encodeId(banId)),

  // Overrides the endpoint's default, so the keys of the configuration come back as the service
  // wrote them.
  getQueuePipelineConfig: (args: WithQueueId) =>
    v2.get(getPipelinePath(args), {convertResponseKeys: false}),
  getQueuePipelineConfigYAML: (args: WithQueueId) =>
    v2.get<string>(getPipelinePath(args), {headers: {Accept: ACCEPTED_TYPES}}),
  // The config string is the whole body, labelled as YAML, while changeFrozen travels in the
  // query. With retries at 0, a failed write isn't repeated automatically.
  setQueuePipelineConfigYAML: ({
    config,
    changeFrozen,
    ...args
  }: WithQueueId & {config: string; changeFrozen?: boolean}) =>
    v2.put(getPipelinePath(args), config, {
      params: {change_frozen: changeFrozen},
      headers: {'Content-Type': YAML_TYPE, Accept: ACCEPTED_TYPES},
      convertResponseKeys: false,
      retries: 0,
    }),

  getQueuePlayers: ({queueId, limit}: WithQueueId & {limit?: number}) =>
    players.get(encodeId(queueId), {params: {limit}}),
  // Params are spread last, so they replace the solo defaults, for example with a playerType and
  // userIds for a group. A key that is present but undefined replaces its default too, so leave
  // out what has no value.
  joinQueue: ({id: queueId, playerId, ...params}: WithId & {playerId: string} & JoinParams) =>
    players.post<PayloadResponse<unknown>>(encodeId(queueId), {
      leaderId: playerId,
      playerId,
      playerType: PlayerType.Solo,
      userIds: [playerId],
      ...params,
    }),
  leaveQueue: (queueId: string, userId: string) =>
    players.delete<PayloadResponse<unknown>>(joinPath(queueId, userId)),

  // Don't retry failed requests here, because the worker (`pollList`) does that.
  getUserQueues: (userId: string) =>
    playersV2.get<PayloadResponse<UserQueueEntry>>(`user/${encodeId(userId)}`, {retries: 0}),
  leaveAllQueues: (userId: string) => playersV2.delete(`user/${encodeId(userId)}`),
  // Unlike in joinQueue, params can replace playerId here. The defaults come from the leaderId
  // argument, so a different leaderId in params leaves playerId and userIds unchanged.
  joinQueuesByEntity: (
    entityType: EntityType,
    entityId: string,
    leaderId: string,
    params: JoinParams = {},
  ) =>
    playersV2.post<PayloadResponse<QueuePlayerEntry[]>>('', {
      entityType,
      entityId,
      leaderId,
      playerId: leaderId,
      playerType: PlayerType.Solo,
      userIds: [leaderId],
      ...params,
    }),
  leaveQueuesByEntity: (entityType: EntityType, entityId: string, userId: string) =>
    playersV2.delete<PayloadResponse<unknown>>(joinPath(entityType, entityId, userId)),
};
