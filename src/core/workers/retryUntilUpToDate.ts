import type {Action} from '@reduxjs/toolkit';
import {delay, takeLatest} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import type {FailedAction, RequestThunk, SucceededAction} from '#/core/requests/types';
import {UNAUTH} from '#/core/store/session';
import {getWorkerRetryDelay} from '#/core/time/backoff';
import {select} from './effects';
import {putThunk} from './putThunk';

/**
 * Repeats a request with growing delays until its response is up to date. Badges need this, because
 * users can't see that a number is missing or outdated.
 */
export function* retryUntilUpToDate<A, R>(
  thunk: RequestThunk<A, R>,
  isResponseOutdated: (state: RootState, response: SucceededAction<A, R>) => boolean = () => false,
): Generator {
  let attempts = 0;
  const outcomes = [thunk.success.type, thunk.failure.type, UNAUTH];
  yield takeLatest(outcomes, function* retryIfNeeded(outcome: Action): Generator {
    const hasFailed = outcome.type === thunk.failure.type;
    const isOutdated =
      outcome.type === thunk.success.type &&
      (yield* select(isResponseOutdated, outcome as SucceededAction<A, R>));
    if (!hasFailed && !isOutdated) {
      attempts = 0;
      return;
    }
    yield delay(getWorkerRetryDelay(attempts++));
    const {args} = (outcome as FailedAction<A>).meta.request;
    yield putThunk(thunk(args, {force: true}));
  });
}
