/*
 * Stores the responses of the presence requests in a single state object, which has one map for
 * users and one for counts.
 */
import type {Draft} from '@reduxjs/toolkit';
import {createDomain, createSingletonState, setResult} from '#/core/requests/createDomain';
import type {SingletonState, SucceededAction} from '#/core/requests/types';
import {count, getPresence, getUserPresence} from './requests';
import type {Presences, UserPresence} from './types';

/**
 * Replaces the whole map instead of merging, and records the IDs in the order of the response. If
 * one request returns a and b, and a later one returns b and c, the first request still lists a
 * and b, but only b can be found. An empty payload clears the map.
 */
function storePresences(
  state: Draft<SingletonState<Presences>>,
  action: SucceededAction<unknown, UserPresence[]>,
): void {
  const records = action.payload ?? [];
  state.entity.presence = Object.fromEntries(records.map(record => [record.id, record]));
  setResult(
    state,
    action,
    records.map(({id}) => id),
  );
}

/**
 * The latest responses of the presence API. For the current status of friends, use `chatPresences`.
 */
export const userPresence = createDomain('userPresence', createSingletonState<Presences>({}), {
  disableDefaultFailureHandler: true,
})
  .addRequest(getUserPresence, {success: storePresences})
  .addRequest(getPresence, {success: storePresences})
  .addRequest(count, {
    // Stores no list of results, because `selectPresenceCounts` reads the map directly. If a game
    // occurs twice, the last record wins.
    success(state, {payload}) {
      state.entity.count = Object.fromEntries((payload ?? []).map(record => [record.game, record]));
    },
  });
