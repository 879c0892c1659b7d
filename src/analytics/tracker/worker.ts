/*
 * Passes Redux actions on to the shared `Analytics` tracker, so that the code that dispatches them
 * needn't know about tracking.
 */
import type {Action} from '@reduxjs/toolkit';
import {takeEvery} from 'redux-saga/effects';
import {FETCH_CURRENT_SESSION_SUCCESS} from '#/auth/session/actions';
import type {SessionRecord} from '#/auth/session/types';
import {OFFLINE, ONLINE} from '#/core/device/connectivity';
import {UNAUTH} from '#/core/store/session';
import {Analytics} from './Analytics';

/** Tells the tracker who is signed in, and whether the phone is online. */
export function* watchTrackedUser(): Generator {
  // The account can load repeatedly. `identify` sends nothing more once the service has accepted
  // the player for the current session.
  yield takeEvery(FETCH_CURRENT_SESSION_SUCCESS, ({payload}: Action & {payload: SessionRecord}) =>
    Analytics.identify(payload.guid),
  );
  yield takeEvery(UNAUTH, () => Analytics.reset());
  yield takeEvery([ONLINE, OFFLINE], ({type}: Action) => Analytics.setIsOnline(type === ONLINE));
}
