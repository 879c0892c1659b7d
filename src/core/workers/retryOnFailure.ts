import type {Action} from '@reduxjs/toolkit';
import {delay, put, race, take, takeLatest} from 'redux-saga/effects';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {ONLINE} from '#/core/device/connectivity';
import {UNAUTH} from '#/core/store/session';
import {getWorkerRetryDelay} from '#/core/time/backoff';

/** Waits for a growing delay, or until the network is back or the app returns to the foreground. */
export const waitForRetry = (failures: number) =>
  race([delay(getWorkerRetryDelay(failures)), take([ONLINE, APP_STATE_ACTIVE])]);

/** Repeats a failed request until it succeeds. Use this for data that no screen requests. */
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
