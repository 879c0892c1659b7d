import type {Action} from '@reduxjs/toolkit';
import {delay, select, takeLatest} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import type {FailedAction, RequestCommand, SucceededAction} from '#/core/requests/types';
import {UNAUTH} from '#/core/store/session';
import {unhurriedDelay} from '#/core/time/decayer';
import {putCommand} from './putCommand';

/**
 * For a number that a badge shows: no answer reads as none, and nobody thinks of asking again. So it
 * is asked for, ever less often, until one has come that nothing has overtaken on its way.
 */
export function* keepCounted<A, R>(
  command: RequestCommand<A, R>,
  isOvertaken: (state: RootState, answer: SucceededAction<A, R>) => boolean = () => false,
): Generator {
  let repeats = 0;
  const outcomes = [command.success.type, command.failure.type, UNAUTH];
  yield takeLatest(outcomes, function* followUp(outcome: Action): Generator {
    const hasFailed = outcome.type === command.failure.type;
    const isOutdated =
      outcome.type === command.success.type &&
      (yield select(isOvertaken, outcome as SucceededAction<A, R>));
    if (!hasFailed && !isOutdated) {
      repeats = 0;
      return;
    }
    yield delay(unhurriedDelay(repeats++));
    const {args} = (outcome as FailedAction<A>).meta.request;
    yield putCommand(command(args, {force: true}));
  });
}
