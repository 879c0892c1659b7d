/*
 * Merges request responses and socket events into one record per queue. Most requests need no
 * handler of their own here, while removing a queue deletes its record explicitly. Created and
 * updated events are merged into the stored record, so fields that an event omits survive. A
 * delete event also has to clean the stored request results, because list selectors start from the
 * ids in them.
 */
import {removeIds} from '#/core/lists';
import {getOwn} from '#/core/records';
import {createDomain, createEntitiesState, storeEntity} from '#/core/requests/createDomain';
import * as events from './events';
import * as requests from './requests';
import type {QueueRecord} from './types';

interface EntityEvent<E> {
  entity: E;
}

/** Stores the matchmaking queues that were loaded, by id. */
export const queues_next = createDomain('queues_next', createEntitiesState<QueueRecord>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getQueuesByEntity)
  .addRequest(requests.getQueue)
  .addRequest(requests.updateQueue)
  .addRequest(requests.updateQueueFeatures)
  .addRequest(requests.getMatchmaking)
  .addRequest(requests.updateQueuePermissions)
  .addRequest(requests.saveQueue)
  .addRequest(requests.removeQueue, {
    // Takes the id from the request's arguments, so the content of the response doesn't matter.
    success(state, {meta}) {
      delete state.entities[meta.request.args.queueId];
    },
  })
  .addSocket<EntityEvent<QueueRecord>>(
    events.queueCreated.dataActionType,
    (state, {payload: {entity}}) => {
      // A shallow merge: a nested object in the event replaces the stored one completely. For an
      // unknown queue, the event's entity is stored alone.
      storeEntity(state, entity.id, {...getOwn(state.entities, entity.id), ...entity});
    },
  )
  .addSocket<EntityEvent<QueueRecord>>(
    events.queueUpdated.dataActionType,
    (state, {payload: {entity}}) => {
      const stored = getOwn(state.entities, entity.id);
      const mergedConfiguration = {...stored?.matchConfiguration, ...entity.matchConfiguration};
      const mergedTree = {...stored?.matchConfiguration?.tree, ...entity.matchConfiguration?.tree};
      // `tree` has to come last, because `mergedConfiguration` contains only one side's tree. For
      // example, a stored tree `{map: 1, region: 2}` and an update `{map: 3}` give `{map: 3,
      // region: 2}`.
      const matchConfiguration = {...mergedConfiguration, tree: mergedTree};
      storeEntity(state, entity.id, {...stored, ...entity, matchConfiguration});
    },
  )
  .addSocket<EntityEvent<{id: string; count: number}>>(
    events.queueCountUpdated.dataActionType,
    (state, {payload: {entity}}) => {
      const stored = getOwn(state.entities, entity.id);
      // Counts for queues that aren't loaded are dropped. Otherwise, a record with nothing but a
      // count would appear.
      if (stored) stored.noOfPlayers = entity.count;
    },
  )
  .addSocket<EntityEvent<{id: string}>>(
    events.queueDeleted.dataActionType,
    (state, {payload: {entity}}) => {
      delete state.entities[entity.id];
      for (const record of Object.values(state.requests)) {
        const ids = record.result || [];
        // Results that aren't lists stay unchanged.
        if (Array.isArray(ids)) record.result = removeIds(ids, [entity.id]);
      }
    },
  );
