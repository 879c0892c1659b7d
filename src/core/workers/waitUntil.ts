import type {ActionPattern} from 'redux-saga/effects';
import {select, take} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';

/** Waits until the condition is true. It is checked again after each of the given actions. */
export function* waitUntil(
  isReached: (state: RootState) => unknown,
  actions: ActionPattern,
): Generator {
  while (!(yield select(isReached))) yield take(actions);
}
