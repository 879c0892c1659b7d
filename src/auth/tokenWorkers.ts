import type {Action} from '@reduxjs/toolkit';
import {call, delay, put, race, take, takeEvery, takeLatest, takeLeading} from 'redux-saga/effects';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {ONLINE} from '#/core/device/connectivity';
import {isRequestFailureWithInvalidToken} from '#/core/legacyRequests/createApiModule';
import logger from '#/core/log/logger';
import zelvanApi from '#/core/rest/zelvanApi';
import {UNAUTH} from '#/core/store/session';
import {makeDecayer} from '#/core/time/backoff';
import {clientTimeNow} from '#/core/time/clock';
import {raceEffects, runEffect, select} from '#/core/workers/effects';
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

/** The longest delay that timers support, which is about 25 days. */
const MAX_TIMER_MS = 2_147_483_647;

interface TokenAction extends Action {
  payload: auth.TokenResponse;
}

/**
 * Requests a new access token after half of the current token's lifetime. Timers stop while the
 * phone sleeps, so the time is also checked whenever the app returns to the foreground.
 */
function* isTokenExpiringWorker(): Generator {
  const lifetime = yield* select(selectExpiresInMs);
  if (!lifetime) return;
  const refreshDelay = lifetime > MAX_TIMER_MS ? MAX_TIMER_MS : lifetime / 2;
  const dueAt = clientTimeNow() + refreshDelay;
  let remaining = refreshDelay;
  while (remaining > 0) {
    const {isDue, unauth} = yield* raceEffects({
      isDue: delay(remaining),
      isBack: take(APP_STATE_ACTIVE),
      unauth: take(UNAUTH),
    });
    if (unauth) return;
    if (isDue) break;
    // If the phone's clock was set back, don't wait longer than originally planned.
    remaining = Math.min(dueAt - clientTimeNow(), refreshDelay);
  }
  yield put(auth.accessTokenExpiring());
}

export const getTokenRetryDelay = makeDecayer({size: 1000, decay: 2, maxSize: 10_000});

/**
 * Tries once to refresh the access token, and returns whether that succeeded. Signs the player out
 * if the refresh token is missing or rejected.
 */
function* tryAndRefresh(): Generator<unknown, boolean> {
  const refreshToken = yield* runEffect(call(readRefreshToken));
  if (!refreshToken) {
    // Without a refresh token, the player can still use the access token until it expires.
    const remaining = yield* select(selectTokenTimeLeft);
    yield delay(Math.min(Math.max(remaining, 0), MAX_TIMER_MS));
    yield put(auth.unauth());
    return false;
  }
  yield put(auth.refreshAccessToken({...getOAuthClient(), refresh_token: refreshToken}));
  const response = yield* runEffect(
    take([auth.REFRESH_ACCESS_TOKEN_SUCCESS, auth.REFRESH_ACCESS_TOKEN_FAILURE]),
  );
  if (response.type === auth.REFRESH_ACCESS_TOKEN_SUCCESS) return true;
  if (isRejectedGrant(response.payload)) yield put(auth.unauth());
  return false;
}

function* refreshUntilDone(): Generator {
  let failures = 0;
  while (true) {
    try {
      if (yield call(tryAndRefresh)) return;
    } catch (error) {
      logger.error(error);
    }
    const {isBack} = yield* raceEffects({
      wait: delay(getTokenRetryDelay(failures)),
      isBack: take([APP_STATE_ACTIVE, ONLINE]),
    });
    failures = isBack ? 0 : failures + 1;
  }
}

/** Retries until the access token is refreshed, or until a sign-in or sign-out replaces it. */
function* accessTokenExpiringWorker(): Generator {
  yield race([call(refreshUntilDone), take([UNAUTH, auth.AUTH_SUCCESS])]);
}

/** Handles one refresh at a time, because each refresh token works only once. */
export function* watchTokenExpiry(): Generator {
  yield takeLeading(auth.ACCESS_TOKEN_EXPIRING, accessTokenExpiringWorker);
}

/** How long requests wait for a new access token. */
const TOKEN_REFRESH_TIMEOUT_MS = 10_000;

/** Waits for a new access token, and starts a refresh unless one is already running. */
function* waitForTokenRefresh(): Generator {
  yield put(auth.accessTokenExpiring());
  yield race([
    take([auth.REFRESH_ACCESS_TOKEN_SUCCESS, auth.AUTH_SUCCESS, UNAUTH]),
    delay(TOKEN_REFRESH_TIMEOUT_MS),
  ]);
}

/**
 * Waits for a new access token if the current one has expired. That happens after a long time in
 * the background, because the timer that refreshes the token doesn't run there.
 */
export function* waitForValidToken(): Generator {
  if (!(yield* select(selectIsLoggedIn)) || (yield* select(selectIsTokenUnexpired))) return;
  yield call(waitForTokenRefresh);
}

/**
 * Replaces an access token that a service has rejected although it hasn't expired. Keeps the token
 * if tokens were replaced too often recently. Returns whether a new token is available.
 */
export function* replaceRefusedToken(refusedToken: string): Generator<unknown, boolean> {
  if ((yield* select(selectAccessToken)) === refusedToken) {
    yield put(auth.accessTokenInvalid());
    if (yield* select(selectIsTokenReplaceable)) yield call(waitForTokenRefresh);
  }
  const token = yield* select(selectAccessToken);
  return Boolean(token) && token !== refusedToken;
}

/**
 * How far a service's clock can be behind. Until it catches up, the service rejects new tokens,
 * because they seem to be issued in the future.
 */
const CLOCK_LAG_MS = 5000;

/**
 * Returns whether to resend a request after a service has rejected its access token. If the token
 * is only a few seconds old, the service's clock is probably slow. The service would then reject a
 * new token too, so this waits instead of replacing the token.
 */
export function* waitOrReplaceRefusedToken(refusedToken: string): Generator<unknown, boolean> {
  const remaining = CLOCK_LAG_MS - (yield* select(selectTokenAge));
  if (remaining <= 0 || (yield* select(selectAccessToken)) !== refusedToken) {
    return yield* runEffect(call(replaceRefusedToken, refusedToken));
  }
  yield delay(Math.min(remaining, CLOCK_LAG_MS));
  return yield* select(selectIsLoggedIn);
}

/** Schedules the refresh of each new access token, and marks rejected tokens as invalid. */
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
  // After a press on "Logout", the refresh token is already deleted and must not be stored again.
  if (!payload.refresh_token || (yield* select(selectIsSigningOut))) return;
  yield call(storeRefreshToken, payload.refresh_token);
}

/**
 * Passes each new access token to the REST client, and stores each new refresh token in the
 * keychain. Removes both tokens after a sign-out.
 */
export function* watchTokens(): Generator {
  yield takeLatest(UNAUTH, isolateErrors(unauthWorker));
  yield takeLatest(
    [auth.AUTH_SUCCESS, auth.REFRESH_ACCESS_TOKEN_SUCCESS],
    isolateErrors(authSuccessWorker),
  );
}
