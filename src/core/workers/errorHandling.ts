import type {Task} from 'redux-saga';
import {call, cancel, cancelled, delay, join, spawn} from 'redux-saga/effects';
import {makeDecayer} from '#/core/time/backoff';
import {clientTimeNow} from '#/core/time/clock';

// biome-ignore lint/suspicious/noExplicitAny: workers take whatever their starter hands them
type Worker = (...args: any[]) => Generator;
// biome-ignore lint/suspicious/noExplicitAny: so do tasks, some of which are done in one step
type TaskFunction = (...args: any[]) => unknown;

const MAX_DELAY_MS = 60_000;
const getRestartDelay = makeDecayer({size: 1000, decay: 2, maxSize: MAX_DELAY_MS});

/**
 * Runs a worker so that its errors end nobody else. The store's error hook logs them, with the
 * stack of workers. Resolves with whether the worker came to its end.
 */
function* runIsolated(worker: TaskFunction, args: unknown[]): Generator {
  const task = (yield spawn(worker, ...args)) as Task;
  try {
    yield join(task);
    return true;
  } catch {
    return false;
  } finally {
    if (yield cancelled()) yield cancel(task);
  }
}

/** A long-lived worker that starts again, alone and after a while, when it fails. */
export function restartOnError(worker: Worker): Worker {
  return function* restarting(...args): Generator {
    for (let failures = 0; ; failures++) {
      const start = clientTimeNow();
      if (yield call(runIsolated, worker, args)) return;
      // One that did its work for a while has not failed again, it has failed anew.
      if (clientTimeNow() - start > MAX_DELAY_MS) failures = 0;
      yield delay(getRestartDelay(failures));
    }
  };
}

/** A task for one action: when it fails it ends by itself, and its watcher goes on. */
export function isolateErrors(task: TaskFunction): Worker {
  return function* isolated(...args): Generator {
    yield call(runIsolated, task, args);
  };
}
