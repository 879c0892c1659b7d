import type {ActionPattern} from 'redux-saga/effects';
import {take} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {select} from './effects';

/**
 * Waits until `selector` returns a truthy value, and returns that value. Calls `selector`
 * immediately, and again after each of the `actions`.
 */
export function* waitUntil<T>(
  selector: (state: RootState) => T,
  actions: ActionPattern,
): Generator<unknown, NonNullable<T>> {
  while (true) {
    const value = yield* select(selector);
    if (value) return value;
    yield take(actions);
  }
}
