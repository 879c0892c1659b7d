/*
 * Adds an entry when a join succeeds and deletes it when a leave succeeds. Requests for a single
 * queue use the queue id as the key, while requests for an entity use
 * `generateQueueSubscriptionId`. Loading the user's queues fills in entries under the second kind
 * of key.
 */
import {storeList} from '#/core/requests/caseReducers';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import * as requests from './requests';
import type {QueuePlayerEntry} from './types';

const {generateQueueSubscriptionId} = requests;

/**
 * Two queues of the same hub get the same key, so only one of them remains stored.
 */
const storeEntries = storeList((entry: QueuePlayerEntry) => generateQueueSubscriptionId(entry));

/**
 * The status of the user's requests to join or leave queues. `userQueues` contains the queues that
 * the user is actually in.
 */
export const queueUserSubscriptions = createDomain(
  'queueUserSubscriptions',
  createEntitiesState(),
  {
    disableDefaultFailureHandler: true,
  },
)
  .addRequest(requests.joinQueue, {
    success(state, action) {
      const {id} = action.meta.request.args;
      // Without an id there is no key under which to store the subscription.
      if (!id) return;
      storeEntity(state, id, action.payload);
      setResult(state, action, id);
    },
    failure: defaultFailureHandler,
  })
  .addRequest(requests.joinQueuesByEntity, {
    success: storeEntries,
    failure: defaultFailureHandler,
  })
  .addRequest(requests.leaveQueuesByEntity, {
    success(state, {meta}) {
      delete state.entities[generateQueueSubscriptionId(meta.request.args)];
    },
    failure: defaultFailureHandler,
  })
  .addRequest(requests.leaveQueue, {
    success(state, {meta}) {
      // The same key that a successful `joinQueue` used.
      delete state.entities[meta.request.args.id];
    },
  })
  .addCase(requests.getUserQueues.success, (state, action) => {
    // `storeEntries` expects the list itself as the payload, but this response nests it in
    // `players`.
    storeEntries(state, {...action, payload: action.payload?.players});
  });
