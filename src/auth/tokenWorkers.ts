import type {Action} from '@reduxjs/toolkit';
import {
  call,
  delay,
  put,
  race,
  select,
  take,
  takeEvery,
  takeLatest,
  takeLeading,
} from 'redux-saga/effects';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {ONLINE} from '#/core/device/connectivity';
import {isRequestFailureWithInvalidToken} from '#/core/legacyRequests/createApiModule';
import logger from '#/core/log/logger';
import zelvanApi from '#/core/rest/zelvanApi';
import {UNAUTH} from '#/core/store/session';
import {makeDecayer} from '#/core/time/backoff';
import {clientTimeNow} from '#/core/time/clock';
import {isolateErrors} from '#/core/workers/errorHandling';
import {isRejectedGrant} from './grants';
import {getOAuthClient} from './oauthClient';
import {readRefreshToken, removeRefreshToken, storeRefreshToken} from './refreshToken';
import * as auth from './tokens/actions';
import {
  selectAccessToken,
  selectExpiresInMs,
  selectIsLoggedIn,
  selectIsSigningOut,
  selectIsTokenReplaceable,
  selectIsTokenUnexpired,
  selectTokenAge,
  selectTokenTimeLeft,
} from './tokens/selectors';

/** The longest wait that a timer can hold. */
const MAX_TIMER_MS = 2_147_483_647;

interface TokenAction extends Action {
  payload: auth.TokenResponse;
}

/**
 * Raises the expiry of the access token at half its lifetime. A timer stands still while the phone
 * sleeps, so the time is checked again whenever the app comes back.
 */
function* isTokenExpiringWorker(): Generator {
  const lifetime = (yield select(selectExpiresInMs)) as number | undefined;
  if (!lifetime) return;
  const wait = lifetime > MAX_TIMER_MS ? MAX_TIMER_MS : lifetime / 2;
  const dueAt = clientTimeNow() + wait;
  for (let remaining = wait; remaining > 0; remaining = Math.min(dueAt - clientTimeNow(), wait)) {
    const {isDue, unauth} = (yield race({
      isDue: delay(remaining),
      isBack: take(APP_STATE_ACTIVE),
      unauth: take(UNAUTH),
    })) as {isDue?: true; unauth?: Action};
    if (unauth) return;
    if (isDue) break;
  }
  yield put(auth.accessTokenExpiring());
}

export const getTokenRetryDelay = makeDecayer({size: 1000, decay: 2, maxSize: 10_000});

/** One refresh. Resolves with whether the token is new; a login that is over signs the user out. */
function* tryAndRefresh(): Generator {
  const refreshToken = (yield call(readRefreshToken)) as string | null;
  if (!refreshToken) {
    // Nothing can renew this token, but it is good to its end.
    const remaining = (yield select(selectTokenTimeLeft)) as number;
    yield delay(Math.min(Math.max(remaining, 0), MAX_TIMER_MS));
    yield put(auth.unauth());
    return false;
  }
  yield put(auth.refreshAccessToken({...getOAuthClient(), refresh_token: refreshToken}));
  const response = (yield take([
    auth.REFRESH_ACCESS_TOKEN_SUCCESS,
    auth.REFRESH_ACCESS_TOKEN_FAILURE,
  ])) as Action & {payload: unknown};
  if (response.type === auth.REFRESH_ACCESS_TOKEN_SUCCESS) return true;
  if (isRejectedGrant(response.payload)) yield put(auth.unauth());
  return false;
}

function* refreshUntilDone(): Generator {
  for (let failures = 0; ; failures++) {
    try {
      if (yield call(tryAndRefresh)) return;
    } catch (error) {
      logger.error(error);
    }
    const {isBack} = (yield race({
      wait: delay(getTokenRetryDelay(failures)),
      isBack: take([APP_STATE_ACTIVE, ONLINE]),
    })) as {isBack?: Action};
    if (isBack) failures = -1;
  }
}

/** Tries until the token is new, or has nobody to be renewed for. */
function* accessTokenExpiringWorker(): Generator {
  yield race([call(refreshUntilDone), take([UNAUTH, auth.AUTH_SUCCESS])]);
}

/** One refresh at a time: a login that is sent twice counts as turned down the second time. */
export function* watchTokenExpiry(): Generator {
  yield takeLeading(auth.ACCESS_TOKEN_EXPIRING, accessTokenExpiringWorker);
}

/** How long requests wait for a new token; then they are sent, and fail, with the old one. */
const TOKEN_REFRESH_TIMEOUT_MS = 10_000;

/** Asks for a new token, or joins whoever has asked before. */
function* waitForTokenRefresh(): Generator {
  yield put(auth.accessTokenExpiring());
  yield race([
    take([auth.REFRESH_ACCESS_TOKEN_SUCCESS, auth.AUTH_SUCCESS, UNAUTH]),
    delay(TOKEN_REFRESH_TIMEOUT_MS),
  ]);
}

/**
 * Waits until requests can use the access token: not at all while it is good, else until it is
 * renewed. After a long time in the background the token has died, and its own timer is late.
 */
export function* waitForValidToken(): Generator {
  if (!(yield select(selectIsLoggedIn)) || (yield select(selectIsTokenUnexpired))) return;
  yield call(waitForTokenRefresh);
}

/**
 * Renews a token that a service has refused before its time, unless that was done too often of late.
 * Resolves with whether there is a new one.
 */
export function* replaceRefusedToken(refusedToken: string): Generator {
  if ((yield select(selectAccessToken)) === refusedToken) {
    yield put(auth.accessTokenInvalid());
    if (yield select(selectIsTokenReplaceable)) yield call(waitForTokenRefresh);
  }
  const token = yield select(selectAccessToken);
  return Boolean(token) && token !== refusedToken;
}

/** By how much a service's clock may be behind: it takes no token that is younger. */
const CLOCK_LAG_MS = 5000;

/**
 * Resolves with whether a refused call is worth another attempt. A token that has just come is not
 * outdated, and a newer one would be refused too, so it is given the time to be taken.
 */
export function* waitOrReplaceRefusedToken(refusedToken: string): Generator {
  const remaining = CLOCK_LAG_MS - ((yield select(selectTokenAge)) as number);
  if (remaining <= 0 || (yield select(selectAccessToken)) !== refusedToken) {
    return yield call(replaceRefusedToken, refusedToken);
  }
  yield delay(Math.min(remaining, CLOCK_LAG_MS));
  return yield select(selectIsLoggedIn);
}

/** Follows the access token: arms its expiry, and marks it when the server calls it invalid. */
export function* watchUser(): Generator {
  yield takeEvery(auth.SET_ACCESS_TOKEN, function* setToken(action: Action & {payload?: string}) {
    yield call([zelvanApi, zelvanApi.setAccessToken], action.payload ?? null);
  });
  yield takeLatest([auth.AUTH_SUCCESS, auth.REFRESH_ACCESS_TOKEN_SUCCESS], isTokenExpiringWorker);
  yield takeLatest(isRequestFailureWithInvalidToken, function* markInvalid() {
    yield put(auth.accessTokenInvalid());
  });
}

function* unauthWorker(): Generator {
  zelvanApi.clearAccessToken();
  yield call(removeRefreshToken);
}

function* authSuccessWorker({payload}: TokenAction): Generator {
  zelvanApi.setAccessToken(payload.access_token);
  // Whoever has pressed "Logout" is forgotten already.
  if (!payload.refresh_token || (yield select(selectIsSigningOut))) return;
  yield call(storeRefreshToken, payload.refresh_token);
}

/** Keeps the REST client and the phone's keychain in step with the tokens. */
export function* watchTokens(): Generator {
  yield takeLatest(UNAUTH, isolateErrors(unauthWorker));
  yield takeLatest(
    [auth.AUTH_SUCCESS, auth.REFRESH_ACCESS_TOKEN_SUCCESS],
    isolateErrors(authSuccessWorker),
  );
}
