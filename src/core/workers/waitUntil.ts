import type {ActionPattern} from 'redux-saga/effects';
import {select, take} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';

/** Goes on once the state is as asked, which one of these actions brings about. */
export function* waitUntil(
  isReached: (state: RootState) => unknown,
  actions: ActionPattern,
): Generator {
  while (!(yield select(isReached))) yield take(actions);
}
