import {call, cancel, cancelled, delay, join, spawn} from 'redux-saga/effects';
import {makeDecayer} from '#/core/time/backoff';
import {clientTimeNow} from '#/core/time/clock';
import {runEffect} from './effects';

// biome-ignore lint/suspicious/noExplicitAny: sagas can have any arguments
type Worker = (...args: any[]) => Generator;
// biome-ignore lint/suspicious/noExplicitAny: tasks can have any arguments and return value
type TaskFunction = (...args: any[]) => unknown;

const MAX_DELAY_MS = 60_000;
const getRestartDelay = makeDecayer({size: 1000, decay: 2, maxSize: MAX_DELAY_MS});

/**
 * Runs a saga as a detached task, so that an error doesn't end the caller, and returns whether the
 * task succeeded. The store's saga middleware logs the error.
 */
function* runIsolated(worker: TaskFunction, args: unknown[]): Generator<unknown, boolean> {
  const task = yield* runEffect(spawn(worker, ...args));
  try {
    yield join(task);
    return true;
  } catch {
    return false;
  } finally {
    if (yield cancelled()) yield cancel(task);
  }
}

/** Wraps a long-running saga so that it restarts after an error, with growing delays. */
export function restartOnError(worker: Worker): Worker {
  return function* restarting(...args): Generator {
    for (let failures = 0; ; failures++) {
      const start = clientTimeNow();
      if (yield call(runIsolated, worker, args)) return;
      // If the saga ran for a while before the error, start again with the shortest delay.
      if (clientTimeNow() - start > MAX_DELAY_MS) failures = 0;
      yield delay(getRestartDelay(failures));
    }
  };
}

/** Wraps a task so that an error only ends this task, and not the saga that started it. */
export function isolateErrors(task: TaskFunction): Worker {
  return function* isolated(...args): Generator {
    yield call(runIsolated, task, args);
  };
}
