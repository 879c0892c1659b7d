import type {Action} from '@reduxjs/toolkit';
import {call, delay, put, race, select, take, takeEvery, takeLatest} from 'redux-saga/effects';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {isRequestFailureWithInvalidToken} from '#/core/legacyRequests/createApiModule';
import logger from '#/core/log/logger';
import zelvanApi from '#/core/rest/zelvanApi';
import {UNAUTH} from '#/core/store/session';
import {clientTimeNow} from '#/core/time/clock';
import {makeDecayer} from '#/core/time/decayer';
import {contain} from '#/core/workers/guard';
import {isRejectedGrant} from './grants';
import {oauthClient} from './oauthClient';
import {readRefreshToken, removeRefreshToken, storeRefreshToken} from './refreshToken';
import * as auth from './tokens/actions';
import {selectExpiresInMs} from './tokens/selectors';

/** The longest wait that a timer can hold. */
const LONGEST_DELAY_MS = 2_147_483_647;

interface TokenAction extends Action {
  payload: auth.TokenAnswer;
}

/**
 * Raises the expiry of the access token at half its lifetime. A timer stands still while the phone
 * sleeps, so the time is checked again whenever the app comes back.
 */
function* isTokenExpiringWorker(): Generator {
  const lifetime = (yield select(selectExpiresInMs)) as number | undefined;
  if (!lifetime) return;
  const wait = lifetime > LONGEST_DELAY_MS ? LONGEST_DELAY_MS : lifetime / 2;
  const due = clientTimeNow() + wait;
  while (clientTimeNow() < due) {
    const {unauth} = (yield race({
      isDue: delay(due - clientTimeNow()),
      isBack: take(APP_STATE_ACTIVE),
      unauth: take(UNAUTH),
    })) as {unauth?: Action};
    if (unauth) return;
  }
  yield put(auth.accessTokenExpiring());
}

export const refreshRetryDelay = makeDecayer({size: 1000, decay: 2, maxSize: 10_000});

/** One refresh. Resolves with whether the token is new; a login that is over signs the user out. */
function* tryAndRefresh(): Generator {
  const refreshToken = (yield call(readRefreshToken)) as string | null;
  if (!refreshToken) {
    yield put(auth.unauth());
    return false;
  }
  yield put(auth.refreshAccessToken({...oauthClient(), refresh_token: refreshToken}));
  const answer = (yield take([
    auth.REFRESH_ACCESS_TOKEN_SUCCESS,
    auth.REFRESH_ACCESS_TOKEN_FAILURE,
  ])) as Action & {payload: unknown};
  if (answer.type === auth.REFRESH_ACCESS_TOKEN_SUCCESS) return true;
  if (isRejectedGrant(answer.payload)) yield put(auth.unauth());
  return false;
}

function* refreshUntilDone(): Generator {
  for (let failures = 0; ; failures++) {
    try {
      if (yield call(tryAndRefresh)) return;
    } catch (error) {
      logger.error(error);
    }
    yield delay(refreshRetryDelay(failures));
  }
}

/** Tries until the token is new or nobody is signed in any more. */
function* accessTokenExpiringWorker(): Generator {
  yield race({refreshed: call(refreshUntilDone), unauth: take(UNAUTH)});
}

export function* watchTokenExpiry(): Generator {
  yield takeLatest(auth.ACCESS_TOKEN_EXPIRING, accessTokenExpiringWorker);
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
  if (payload.refresh_token) yield call(storeRefreshToken, payload.refresh_token);
}

/** Keeps the REST client and the phone's keychain in step with the tokens. */
export function* watchTokens(): Generator {
  yield takeLatest(UNAUTH, contain(unauthWorker));
  yield takeLatest(
    [auth.AUTH_SUCCESS, auth.REFRESH_ACCESS_TOKEN_SUCCESS],
    contain(authSuccessWorker),
  );
}
