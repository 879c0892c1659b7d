import type {Action} from '@reduxjs/toolkit';
import {delay, put, race, take, takeLatest} from 'redux-saga/effects';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {ONLINE} from '#/core/device/connectivity';
import {UNAUTH} from '#/core/store/session';
import {getWorkerRetryDelay} from '#/core/time/backoff';

/** Until the next attempt: ever longer, unless somebody comes back to the app, or the network does. */
export const waitForRetry = (failures: number) =>
  race([delay(getWorkerRetryDelay(failures)), take([ONLINE, APP_STATE_ACTIVE])]);

/** For what no screen asks for: whenever it has failed, it is asked for again, by action or command. */
export function* retryOnFailure(
  success: string,
  failure: string,
  makeRequest: () => unknown,
): Generator {
  let failures = 0;
  yield takeLatest([success, failure, UNAUTH], function* retry({type}): Generator {
    if (type !== failure) {
      failures = 0;
      return;
    }
    yield waitForRetry(failures++);
    yield put(makeRequest() as Action);
  });
}
