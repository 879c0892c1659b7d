import type {Task} from 'redux-saga';
import {call, cancel, cancelled, delay, join, spawn} from 'redux-saga/effects';
import {clientTimeNow} from '#/core/time/clock';
import {makeDecayer} from '#/core/time/decayer';

// biome-ignore lint/suspicious/noExplicitAny: workers take whatever their starter hands them
type Worker = (...args: any[]) => Generator;
// biome-ignore lint/suspicious/noExplicitAny: so do tasks, some of which are done in one step
type Work = (...args: any[]) => unknown;

const LONGEST_DELAY_MS = 60_000;
const restartDelay = makeDecayer({size: 1000, decay: 2, maxSize: LONGEST_DELAY_MS});

/**
 * Runs a worker so that its errors end nobody else. The store's error hook logs them, with the
 * stack of workers. Resolves with whether the worker came to its end.
 */
function* runApart(worker: Work, args: unknown[]): Generator {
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
export function guard(worker: Worker): Worker {
  return function* guarded(...args): Generator {
    for (let failures = 0; ; failures++) {
      const start = clientTimeNow();
      if (yield call(runApart, worker, args)) return;
      // One that did its work for a while has not failed again, it has failed anew.
      if (clientTimeNow() - start > LONGEST_DELAY_MS) failures = 0;
      yield delay(restartDelay(failures));
    }
  };
}

/** A task for one action: when it fails it ends by itself, and its watcher goes on. */
export function contain(task: Work): Worker {
  return function* contained(...args): Generator {
    yield call(runApart, task, args);
  };
}
