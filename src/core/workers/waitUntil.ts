import type {ActionPattern} from 'redux-saga/effects';
import {select, take} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';

/**
 * Waits until `isReached` returns true. Checks this immediately, and again after each of the
 * `actions`.
 */
export function* waitUntil(
  isReached: (state: RootState) => unknown,
  actions: ActionPattern,
): Generator {
  while (!(yield select(isReached))) yield take(actions);
}
