import {call, delay, put, race, take, takeEvery, takeLatest} from 'redux-saga/effects';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {OFFLINE, ONLINE, selectIsOnline} from '#/core/device/connectivity';
import {INIT_APP, setCodePushVersion, setIsAppInitialized} from '#/core/device/init';
import logger from '#/core/log/logger';
import {getHttpStatus} from '#/core/rest/errors';
import {UNAUTH} from '#/core/store/session';
import {getStorageRetryDelay} from '#/core/time/backoff';
import {raceEffects, runEffect, select} from '#/core/workers/effects';
import {splashScreen} from '#/platform/splashScreen';
import {updates} from '#/platform/updates';
import {isRejectedGrant} from './grants';
import {getOAuthClient} from './oauthClient';
import {readRefreshToken} from './refreshToken';
import * as auth from './tokens/actions';
import {selectIsFetching, selectIsLoggedIn} from './tokens/selectors';
import {getTokenRetryDelay} from './tokenWorkers';

/**
 * The outcome of one sign-in attempt. "unreachable" means that no response arrived, and "failing"
 * that the server responded with an error. "unreadable" means that the keychain couldn't be read.
 * "replaced" means that another sign-in has begun or the network has returned, so the caller starts
 * over.
 */
type SignInResult =
  'signedIn' | 'signedOut' | 'unreachable' | 'failing' | 'unreadable' | 'replaced';

/** How often to repeat a failed read of the keychain before the login page opens (3 seconds). */
const MAX_READ_RETRIES = 5;

function* showApp(): Generator {
  yield put(setIsAppInitialized(true));
  yield call(splashScreen.hide);
}

/** After this time, the app shows its offline screen although the sign-in is still pending. */
const SLOW_SIGN_IN_MS = 15_000;

const SIGN_IN_ENDS = [auth.AUTH_SUCCESS, auth.AUTH_FAILURE, UNAUTH];

function* reportSlowSignIn(): Generator {
  const {isLate} = yield* raceEffects({isLate: delay(SLOW_SIGN_IN_MS), isOver: take(SIGN_IN_ENDS)});
  if (!isLate) return;
  yield put(auth.signInUnanswered());
  yield call(showApp);
}

/**
 * Tries once to sign in with the stored refresh token. Keeps waiting for the response after the
 * network is lost, because each refresh token works only once and a second request might be
 * rejected.
 */
function* initAuthWorker(): Generator<unknown, SignInResult> {
  let refreshToken: string | null;
  try {
    refreshToken = yield* runEffect(call(readRefreshToken));
  } catch (error) {
    logger.error(error);
    return 'unreadable';
  }
  // The player might have started to sign in manually while the refresh token was being read.
  if ((yield* select(selectIsFetching)) || (yield* select(selectIsLoggedIn))) return 'replaced';
  if (!refreshToken) return 'signedOut';
  if (!(yield* select(selectIsOnline))) {
    yield take(ONLINE);
    return 'replaced';
  }
  yield put(auth.authWithRefreshToken({...getOAuthClient(), refresh_token: refreshToken}));
  const {type, payload} = yield* runEffect(take([...SIGN_IN_ENDS, ...auth.SIGN_IN_REQUESTS]));
  if (type === auth.AUTH_SUCCESS) return 'signedIn';
  if (auth.SIGN_IN_REQUESTS.includes(type)) return 'replaced';
  if (type === UNAUTH || isRejectedGrant(payload)) return 'signedOut';
  return getHttpStatus(payload) ? 'failing' : 'unreachable';
}

/** Stores the label of the running over-the-air update. */
function* fetchPublicDataWorker(): Generator {
  try {
    const label = updates.getRunningLabel();
    if (label) yield put(setCodePushVersion(label));
  } catch (error) {
    logger.error(error);
  }
}

/**
 * Signs in with the stored refresh token. The player is only signed out if there is no token or the
 * server rejects it. After any other failure, the token is kept and the sign-in is retried.
 */
function* navigatorLoadedWatcher(): Generator {
  for (let failures = 0; ; failures++) {
    if (yield* select(selectIsFetching)) yield take(SIGN_IN_ENDS);
    if (yield* select(selectIsLoggedIn)) {
      yield call(showApp);
      return;
    }
    const result = yield* runEffect(call(initAuthWorker));
    if (result === 'replaced') continue;
    if (result === 'unreadable' && failures < MAX_READ_RETRIES) {
      yield delay(getStorageRetryDelay(failures));
      continue;
    }
    if (result === 'signedOut') yield put(auth.unauth());
    if (result === 'unreachable') yield put(auth.signInUnanswered());
    if (result === 'failing') yield put(auth.signInServerFailed());
    yield call(showApp);
    if (result === 'signedIn') yield call(fetchPublicDataWorker);
    if (result === 'signedIn' || result === 'signedOut') return;
    // A sign-out also starts the next attempt, which finds no refresh token and ends this loop.
    const retryTrigger = take([INIT_APP, ONLINE, APP_STATE_ACTIVE, UNAUTH]);
    // Don't retry on a timer any longer, because a locked keychain only opens when the phone is
    // unlocked.
    if (result === 'unreadable') yield retryTrigger;
    else yield race([delay(getTokenRetryDelay(failures)), retryTrigger]);
  }
}

/** Signs in when the app starts, and again when the player retries. */
export function* initWatcher(): Generator {
  yield takeEvery(OFFLINE, showApp);
  yield takeLatest([...auth.SIGN_IN_REQUESTS], reportSlowSignIn);
  while (true) {
    yield call(navigatorLoadedWatcher);
    yield take(INIT_APP);
  }
}
