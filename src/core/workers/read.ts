import type {Action} from '@reduxjs/toolkit';
import {call, putResolve, select} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {type RequestCommand, type RequestOptions, RequestStatus} from '#/core/requests/types';
import {waitUntil} from './waitUntil';

/** Asks anew, and waits for the answer to these very arguments. Gives whether it came. */
export function* read<A, R>(
  command: RequestCommand<A, R>,
  args: A,
  options: RequestOptions = {force: true},
): Generator {
  const statusOf = (state: RootState) => createSelectRequestByArgs(command)(state, args)?.status;
  // One that waits for an older read to end resolves with its own.
  yield putResolve(command(args, options) as unknown as Action);
  yield call(waitUntil, state => statusOf(state) !== RequestStatus.Loading, [
    command.success.type,
    command.failure.type,
  ]);
  return (yield select(statusOf)) === RequestStatus.Loaded;
}
