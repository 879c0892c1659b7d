import type {Action} from '@reduxjs/toolkit';
import {call, delay, put, race, select, take, takeEvery} from 'redux-saga/effects';
import {OFFLINE, ONLINE, selectIsOnline} from '#/core/device/connectivity';
import {INIT_APP, setCodePushVersion, setIsAppInitialized} from '#/core/device/init';
import logger from '#/core/log/logger';
import {UNAUTH} from '#/core/store/session';
import {splashScreen} from '#/platform/splashScreen';
import {updates} from '#/platform/updates';
import {isRejectedGrant} from './grants';
import {oauthClient} from './oauthClient';
import {readRefreshToken} from './refreshToken';
import * as auth from './tokens/actions';
import {selectIsLoggedIn} from './tokens/selectors';
import {refreshRetryDelay} from './tokenWorkers';

type Outcome = 'signedIn' | 'signedOut' | 'unreachable';

function* showApp(): Generator {
  yield put(setIsAppInitialized(true));
  yield call(splashScreen.hide);
}

async function readStoredLogin(): Promise<string | null> {
  try {
    return await readRefreshToken();
  } catch (error) {
    logger.error(error);
    return null;
  }
}

/**
 * One sign-in with the stored login. It waits for its own answer even when the network goes away:
 * a login that is sent twice may be spent already, and then counts as turned down.
 */
function* initAuthWorker(): Generator<unknown, Outcome> {
  if (!(yield select(selectIsOnline))) yield take(ONLINE);
  const refreshToken = (yield call(readStoredLogin)) as string | null;
  if (!refreshToken) return 'signedOut';
  yield put(auth.authWithRefreshToken({...oauthClient(), refresh_token: refreshToken}));
  const answer = (yield take([auth.AUTH_SUCCESS, auth.AUTH_FAILURE, UNAUTH])) as Action & {
    payload: unknown;
  };
  if (answer.type === auth.AUTH_SUCCESS) return 'signedIn';
  if (answer.type === UNAUTH || isRejectedGrant(answer.payload)) return 'signedOut';
  return 'unreachable';
}

function* fetchPublicDataWorker(): Generator {
  try {
    const label = updates.runningLabel();
    if (label) yield put(setCodePushVersion(label));
  } catch (error) {
    logger.error(error);
  }
}

/**
 * Signs in with the login that the phone holds. Only a login that the server turns down, or none
 * at all, ends signed out: a server that can't answer is asked again, and the login is kept.
 */
function* navigatorLoadedWatcher(): Generator {
  for (let failures = 0; !(yield select(selectIsLoggedIn)); failures++) {
    const outcome = (yield call(initAuthWorker)) as Outcome;
    if (outcome === 'signedOut') yield put(auth.unauth());
    if (outcome === 'unreachable') yield put(auth.signInDelayed());
    yield call(showApp);
    if (outcome === 'signedIn') yield call(fetchPublicDataWorker);
    if (outcome !== 'unreachable') return;
    yield race([delay(refreshRetryDelay(failures)), take([INIT_APP, ONLINE])]);
  }
}

/** Runs the start-up sign-in, one at a time, and again when the player asks for it. */
export function* initWatcher(): Generator {
  yield takeEvery(OFFLINE, showApp);
  while (true) {
    yield call(navigatorLoadedWatcher);
    yield take(INIT_APP);
  }
}
