import type {AxiosResponse} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import type {RequestOptions} from '#/core/requests/types';
import {extractPayload, requireObjectBody} from '#/core/rest/extract';
import {type JoinParams, queueApi, type WithId} from './api';
import type {EntityType, QueuePlayerEntry} from './types';

interface Entity {
  entityType: EntityType;
  entityId: string;
}

type Call<A, R> = (args: A) => Promise<AxiosResponse<{payload: R}>>;

const requestOf =
  (domain: string) =>
  <A, R>(event: string, call: Call<A, R>, defaultOptions?: RequestOptions) =>
    createRequest<A, R>(domain, event, extractPayload<A, R>(call), {defaultOptions});

const writeOf =
  (domain: string) =>
  <A, R>(event: string, call: Call<A, R>) =>
    createMutation<A, R>(domain, event, extractPayload<A, R>(call));

const ofQueues = requestOf('queues_next');
const writeQueue = writeOf('queues_next');
const writeSubscription = writeOf('queueUserSubscriptions');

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
export const getQueue = ofQueues('getQueue', ({id}: WithId) => queueApi.getQueue(id));
export const getMatchmaking = ofQueues('getMatchmaking', queueApi.getMatchmaking);
export const saveQueue = writeQueue('saveQueue', queueApi.saveQueue);
export const updateQueue = writeQueue('updateQueue', queueApi.updateQueue);
export const updateQueueFeatures = writeQueue('updateQueueFeatures', queueApi.updateQueueFeatures);
export const updateQueuePermissions = writeQueue(
  'updateQueuePermissions',
  queueApi.updateQueuePermissions,
);
export const removeQueue = writeQueue('removeQueue', queueApi.removeQueue);

export const getUserQueues = requestOf('userQueues')(
  'getUserQueues',
  requireObjectBody(({userId}: {userId: string}) => queueApi.getUserQueues(userId)),
);

export const joinQueue = writeSubscription('joinQueue', queueApi.joinQueue);
export const leaveQueue = writeSubscription(
  'leaveQueue',
  ({id, userId}: WithId & {userId: string}) => queueApi.leaveQueue(id, userId),
);
export const joinQueuesByEntity = writeSubscription(
  'joinQueuesByEntity',
  ({entityType, entityId, userId, params}: Entity & {userId: string; params?: JoinParams}) =>
    queueApi.joinQueuesByEntity(entityType, entityId, userId, params),
);
export const leaveQueuesByEntity = writeSubscription(
  'leaveQueuesByEntity',
  ({entityType, entityId, userId}: Entity & {userId: string}) =>
    queueApi.leaveQueuesByEntity(entityType, entityId, userId),
);
