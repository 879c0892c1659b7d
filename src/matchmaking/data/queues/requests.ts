import type {AxiosResponse} from 'axios';
import {createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import type {RequestOptions} from '#/core/requests/types';
import {extractPayload} from '#/core/rest/extract';
import {type ById, type JoinParams, queueApi} from './api';
import type {EntityType, QueuePlayerEntry} from './types';

interface Entity {
  entityType: EntityType;
  entityId: string;
}

type Call<A, R> = (args: A) => Promise<AxiosResponse<{payload: R}>>;

const ALWAYS = {staleTime: 0};

const requestOf =
  (domain: string) =>
  <A, R>(event: string, call: Call<A, R>, defaultOptions?: RequestOptions) =>
    createRequest<A, R>(domain, event, extractPayload<A, R>(call), {defaultOptions});

const ofQueues = requestOf('queues_next');
const ofSubscriptions = requestOf('queueUserSubscriptions');

/** The id of a user's place in all queues of one entity. */
export const generateQueueSubscriptionId = ({
  entityType,
  entityId,
}: Pick<QueuePlayerEntry, 'entityType' | 'entityId'>): string =>
  generateCustomId(entityType, entityId);

export const getQueuesByEntity = ofQueues(
  'getQueuesByEntity',
  ({entityType, entityId, params}: Entity & {params?: Record<string, unknown>}) =>
    queueApi.getByEntity(entityType, entityId, params),
  {staleTime: 3000},
);
export const getQueue = ofQueues('getQueue', ({id}: ById) => queueApi.getQueue(id));
export const getMatchmaking = ofQueues('getMatchmaking', queueApi.getMatchmaking);
export const saveQueue = ofQueues('saveQueue', queueApi.saveQueue);
export const updateQueue = ofQueues('updateQueue', queueApi.updateQueue);
export const updateQueueFeatures = ofQueues(
  'updateQueueFeatures',
  queueApi.updateQueueFeatures,
  ALWAYS,
);
export const updateQueuePermissions = ofQueues(
  'updateQueuePermissions',
  queueApi.updateQueuePermissions,
);
export const removeQueue = ofQueues('removeQueue', queueApi.removeQueue, ALWAYS);

export const getUserQueues = requestOf('userQueues')(
  'getUserQueues',
  ({userId}: {userId: string}) => queueApi.getUserQueues(userId),
);

export const joinQueue = ofSubscriptions('joinQueue', queueApi.joinQueue, ALWAYS);
export const leaveQueue = ofSubscriptions(
  'leaveQueue',
  ({id, userId}: ById & {userId: string}) => queueApi.leaveQueue(id, userId),
  ALWAYS,
);
export const joinQueuesByEntity = ofSubscriptions(
  'joinQueuesByEntity',
  ({entityType, entityId, userId, params}: Entity & {userId: string; params?: JoinParams}) =>
    queueApi.joinQueuesByEntity(entityType, entityId, userId, params),
  ALWAYS,
);
export const leaveQueuesByEntity = ofSubscriptions(
  'leaveQueuesByEntity',
  ({entityType, entityId, userId}: Entity & {userId: string}) =>
    queueApi.leaveQueuesByEntity(entityType, entityId, userId),
  ALWAYS,
);
