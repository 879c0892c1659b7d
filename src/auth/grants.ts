import type {Action} from '@reduxjs/toolkit';
import type {AxiosResponse} from 'axios';
import {all, call, put, race, take, takeLatest} from 'redux-saga/effects';
import {isRecord} from '#/core/records';
import {getFirstServerError} from '#/core/rest/errors';
import {UNAUTH} from '#/core/store/session';
import * as api from './account/api';
import * as auth from './tokens/actions';

interface RequestAction<P> extends Action {
  payload: P;
}

/**
 * Sends one grant. Its answer is dropped when something makes it stale meanwhile: it would sign in
 * again whoever has signed out, or take the place of a newer sign-in.
 */
function createGrantWorker<P>(
  send: (credentials: P) => Promise<auth.TokenResponse>,
  createSuccessAction: (response: auth.TokenResponse) => Action,
  createFailureAction: (error: unknown) => Action,
  cancelingActions: readonly string[],
) {
  return function* sendGrant({payload}: RequestAction<P>): Generator {
    let resultAction: Action;
    try {
      const {response} = (yield race({
        response: call(send, payload),
        isStale: take([UNAUTH, ...cancelingActions]),
      })) as {response?: auth.TokenResponse};
      if (!response) return;
      resultAction = createSuccessAction(response);
    } catch (error) {
      resultAction = createFailureAction(error);
    }
    yield put(resultAction);
  };
}

/** The token answer. What stands between phone and server may answer 200 with something else. */
const requireToken =
  <P>(send: (credentials: P) => Promise<AxiosResponse<auth.TokenResponse>>) =>
  async (credentials: P) => {
    const {data} = await send(credentials);
    if (!data?.access_token) throw new Error('The token endpoint has answered without a token');
    return data;
  };

async function checkAccessToken(token: string): Promise<auth.TokenResponse> {
  await api.authWithAccessToken(token);
  return {access_token: token};
}

/** Sends the token grants that others ask for. A newer request of a kind replaces the older one. */
export function* watchAuthenticationSaga(): Generator {
  const createSignInWorker = <P>(send: (credentials: P) => Promise<auth.TokenResponse>) =>
    createGrantWorker(send, auth.authSuccess, auth.authFailure, [
      ...auth.SIGN_IN_REQUESTS,
      auth.LOGOUT,
    ]);
  yield all([
    takeLatest(
      auth.AUTH_WITH_AUTH_CODE_REQUEST,
      createSignInWorker(requireToken(api.authWithAuthCode)),
    ),
    takeLatest(
      auth.AUTH_WITH_PASSWORD_REQUEST,
      createSignInWorker(requireToken(api.authWithPassword)),
    ),
    takeLatest(auth.AUTH_WITH_ACCESS_TOKEN_REQUEST, createSignInWorker(checkAccessToken)),
    takeLatest(
      auth.AUTH_WITH_REFRESH_TOKEN_REQUEST,
      createSignInWorker(requireToken(api.authWithRefreshToken)),
    ),
    takeLatest(
      auth.REFRESH_ACCESS_TOKEN_REQUEST,
      createGrantWorker(
        requireToken(api.authWithRefreshToken),
        auth.refreshAccessTokenSuccess,
        auth.refreshAccessTokenFailure,
        [auth.AUTH_SUCCESS],
      ),
    ),
  ]);
}

/** OAuth's words for a login, or a build, that is never let in again. */
const REJECTED_GRANT_CODES: unknown[] = ['invalid_grant', 'invalid_client', 'unauthorized_client'];

/** Refused is the call, and not the login in it: it was malformed, came too often or too early. */
const NON_GRANT_ERRORS =
  /(invalid|bad|malformed).?request|invalid_(token|scope)|unsupported|too.?many|(rate|request).?limit|throttl|slow.?down|later|maintenance|unavailable|(server|internal|unexpected).?error|time.?out/i;

/**
 * Whether the service has turned the login down, in whatever words. Anything on the way may answer
 * with any status, and a login that is given up is gone: only a record of the service's own counts.
 */
export function isRejectedGrant(error: unknown): boolean {
  const failure = error as {response?: Partial<AxiosResponse>} & Partial<AxiosResponse>;
  const {status = 0, data} = failure?.response ?? failure ?? {};
  if (![400, 401].includes(status) || !isRecord(data)) return false;
  const {code, message} = getFirstServerError(data) ?? {};
  // A code may say nothing by itself.
  const errorTexts = [data.error, data.error_code, code, message].filter(
    text => text && ['string', 'number'].includes(typeof text),
  );
  if (errorTexts.some(text => REJECTED_GRANT_CODES.includes(text))) return true;
  return errorTexts.length > 0 && !errorTexts.some(text => NON_GRANT_ERRORS.test(String(text)));
}
