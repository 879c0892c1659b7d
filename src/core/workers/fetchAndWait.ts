import type {Action} from '@reduxjs/toolkit';
import {call, putResolve} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {type RequestOptions, RequestStatus, type RequestThunk} from '#/core/requests/types';
import {select} from './effects';
import {waitUntil} from './waitUntil';

/** Sends a request, waits until it has ended, and returns whether it succeeded. */
export function* fetchAndWait<A, R>(
  thunk: RequestThunk<A, R>,
  args: A,
  options: RequestOptions = {force: true},
): Generator<unknown, boolean> {
  const selectStatus = (state: RootState) => createSelectRequestByArgs(thunk)(state, args)?.status;
  // The thunk returns early if it reuses a pending request, so wait for the request's status too.
  yield putResolve(thunk(args, options) as unknown as Action);
  yield call(waitUntil, state => selectStatus(state) !== RequestStatus.Loading, [
    thunk.success.type,
    thunk.failure.type,
  ]);
  return (yield* select(selectStatus)) === RequestStatus.Loaded;
}
