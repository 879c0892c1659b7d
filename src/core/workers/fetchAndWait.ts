import type {Action} from '@reduxjs/toolkit';
import {call, putResolve, select} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {type RequestOptions, RequestStatus, type RequestThunk} from '#/core/requests/types';
import {waitUntil} from './waitUntil';

/** Asks anew, and waits for the answer to these very arguments. Gives whether it came. */
export function* fetchAndWait<A, R>(
  thunk: RequestThunk<A, R>,
  args: A,
  options: RequestOptions = {force: true},
): Generator {
  const selectStatus = (state: RootState) => createSelectRequestByArgs(thunk)(state, args)?.status;
  // One that waits for an older read to end resolves with its own.
  yield putResolve(thunk(args, options) as unknown as Action);
  yield call(waitUntil, state => selectStatus(state) !== RequestStatus.Loading, [
    thunk.success.type,
    thunk.failure.type,
  ]);
  return (yield select(selectStatus)) === RequestStatus.Loaded;
}
