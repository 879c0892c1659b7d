import type {Action} from '@reduxjs/toolkit';
import {delay, select, takeLatest} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import type {FailedAction, RequestCommand, SucceededAction} from '#/core/requests/types';
import {UNAUTH} from '#/core/store/session';
import {makeDecayer} from '#/core/time/decayer';
import {putCommand} from './putCommand';

/** Long in the end: whoever comes back to the app asks anyway. */
const repeatDelay = makeDecayer({size: 500, decay: 2, maxSize: 600_000});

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
    yield delay(repeatDelay(repeats++));
    const {args} = (outcome as FailedAction<A>).meta.request;
    yield putCommand(command(args, {force: true}));
  });
}
