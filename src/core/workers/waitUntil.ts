import type {ActionPattern} from 'redux-saga/effects';
import {select, take} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';

/** Waits until the condition is true. The condition is checked after each of these actions. */
export function* waitUntil(
  isReached: (state: RootState) => unknown,
  actions: ActionPattern,
): Generator {
  while (!(yield select(isReached))) yield take(actions);
}
