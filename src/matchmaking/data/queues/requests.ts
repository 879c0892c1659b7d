/*
 * Defines the requests that load, change, join and leave queues. Each one pairs an event name with
 * a call to `queueApi`, and the factories add the domain and unwrap the payload, so reducers
 * receive the data instead of the HTTP response. The slices register these definitions and read
 * both the payload and the original arguments, so renaming an argument here affects them too.
 */
import type {AxiosResponse} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import type {RequestOptions} from '#/core/requests/types';
import {extractPayload, requireObjectBody} from '#/core/rest/extract';
import {type JoinParams, queueApi, type WithId} from './api';
import type {EntityType, QueuePlayerEntry} from './types';

interface EntityArgs {
  entityType: EntityType;
  entityId: string;
}

/**
 * The service wraps its data in a `payload` field. `R` is the type of the data inside it.
 */
type ApiCall<A, R> = (args: A) => Promise<AxiosResponse<{payload: R}>>;

/**
 * Takes the domain in a separate first call, so that `A` and `R` can be inferred from the API
 * function of each request.
 */
const createRequestFactory =
  (domain: string) =>
  <A, R>(event: string, apiCall: ApiCall<A, R>, defaultOptions?: RequestOptions) =>
    createRequest<A, R>(domain, event, extractPayload<A, R>(apiCall), {defaultOptions});

const createMutationFactory =
  (domain: string) =>
  <A, R>(event: string, apiCall: ApiCall<A, R>) =>
    createMutation<A, R>(domain, event, extractPayload<A, R>(apiCall));

/**
 * The domain names here equal the names that the slices pass to `createDomain`.
 */
const createQueueRequest = createRequestFactory('queues_next');
const createQueueMutation = createMutationFactory('queues_next');
const createSubscriptionMutation = createMutationFactory('queueUserSubscriptions');

/**
 * Returns the key under which `queueUserSubscriptions` stores a joined queue. All queues of a hub
 * share one key.
 */
export const generateQueueSubscriptionId = ({
  entityType,
  entityId,
}: Pick<QueuePlayerEntry, 'entityType' | 'entityId'>): string =>
  generateCustomId(entityType, entityId);

/**
 * `params` belongs to the arguments, so a call with `params` counts as a different request from
 * one without them.
 */
export const getQueuesByEntity = createQueueRequest(
  'getQueuesByEntity',
  ({entityType, entityId, params}: EntityArgs & {params?: Record<string, unknown>}) =>
    queueApi.getByEntity(entityType, entityId, params),
  {staleTime: 3000},
);
export const getQueue = createQueueRequest('getQueue', ({id}: WithId) => queueApi.getQueue(id));
export const getMatchmaking = createQueueRequest('getMatchmaking', queueApi.getMatchmaking);
export const saveQueue = createQueueMutation('saveQueue', queueApi.saveQueue);
export const updateQueue = createQueueMutation('updateQueue', queueApi.updateQueue);
export const updateQueueFeatures = createQueueMutation(
  'updateQueueFeatures',
  queueApi.updateQueueFeatures,
);
export const updateQueuePermissions = createQueueMutation(
  'updateQueuePermissions',
  queueApi.updateQueuePermissions,
);
export const removeQueue = createQueueMutation('removeQueue', queueApi.removeQueue);

/**
 * Two slices handle the response: `userQueues` stores the whole entry, and
 * `queueUserSubscriptions` stores only its `players`.
 */
export const getUserQueues = createRequestFactory('userQueues')(
  'getUserQueues',
  requireObjectBody(({userId}: {userId: string}) => queueApi.getUserQueues(userId)),
);

export const joinQueue = createSubscriptionMutation('joinQueue', queueApi.joinQueue);
/**
 * The reducer deletes the subscription by the `id` in these arguments, so `id` has to be the same
 * queue id that was passed to `joinQueue`.
 */
export const leaveQueue = createSubscriptionMutation(
  'leaveQueue',
  ({id, userId}: WithId & {userId: string}) => queueApi.leaveQueue(id, userId),
);
export const joinQueuesByEntity = createSubscriptionMutation(
  'joinQueuesByEntity',
  ({entityType, entityId, userId, params}: EntityArgs & {userId: string; params?: JoinParams}) =>
    queueApi.joinQueuesByEntity(entityType, entityId, userId, params),
);
/**
 * The reducer builds the key of the deleted subscription from `entityType` and `entityId`, so both
 * must match the values used for joining.
 */
export const leaveQueuesByEntity = createSubscriptionMutation(
  'leaveQueuesByEntity',
  ({entityType, entityId, userId}: EntityArgs & {userId: string}) =>
    queueApi.leaveQueuesByEntity(entityType, entityId, userId),
);
