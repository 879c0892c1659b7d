import type {Action} from '@reduxjs/toolkit';
import type {AxiosResponse} from 'axios';
import {all, call, delay, put, take, takeLatest} from 'redux-saga/effects';
import {isRecord} from '#/core/records';
import {getFirstServerError} from '#/core/rest/errors';
import {UNAUTH} from '#/core/store/session';
import {raceEffects, runEffect} from '#/core/workers/effects';
import {device} from '#/platform/device';
import * as api from './account/api';
import {readRefreshToken} from './refreshToken';
import * as auth from './tokens/actions';

interface RequestAction<P> extends Action {
  payload: P;
}

type SendGrant<P> = (
  credentials: P,
) => Promise<auth.TokenResponse> | Generator<unknown, auth.TokenResponse>;

/**
 * Creates a worker that requests a token. If one of the `cancelingActions` is dispatched before the
 * response arrives, the response is ignored. Otherwise an outdated response could undo a sign-out
 * or replace a newer sign-in.
 */
function createGrantWorker<P>(
  send: SendGrant<P>,
  createSuccessAction: (response: auth.TokenResponse) => Action,
  createFailureAction: (error: unknown) => Action,
  cancelingActions: readonly string[],
) {
  return function* sendGrant({payload}: RequestAction<P>): Generator {
    let resultAction: Action;
    try {
      const {response} = yield* raceEffects({
        response: call(send, payload),
        isStale: take([UNAUTH, ...cancelingActions]),
      });
      if (!response) return;
      resultAction = createSuccessAction(response);
    } catch (error) {
      resultAction = createFailureAction(error);
    }
    yield put(resultAction);
  };
}

/** Rejects responses without a token, because a proxy can send its own page with status 200. */
const requireToken =
  <P>(send: (credentials: P) => Promise<AxiosResponse<auth.TokenResponse>>) =>
  async (credentials: P) => {
    const {data} = await send(credentials);
    if (!data?.access_token)
      throw new Error('The response of the token endpoint contains no token');
    return data;
  };

const sendRefreshToken = requireToken(api.authWithRefreshToken);

/** How long another tab of the browser might need to receive and store its new refresh token. */
const OTHER_TAB_DELAY_MS = 1000;

/**
 * Sends the refresh token that all tabs of a browser share. The token works only once, so if the
 * server rejects it, another tab might have just used it. Therefore, this waits, and then sends the
 * new token that the other tab has stored.
 *
 * This is a generator, so that a sign-out or another sign-in cancels the second request. Otherwise
 * that request could use up the token of the new sign-in.
 */
function* sendSharedRefreshToken(
  credentials: auth.RefreshCredentials,
): Generator<unknown, auth.TokenResponse> {
  try {
    return yield* runEffect(call(sendRefreshToken, credentials));
  } catch (error) {
    if (!isRejectedGrant(error)) throw error;
    yield delay(OTHER_TAB_DELAY_MS);
    const refresh_token = yield* runEffect(call(readRefreshToken));
    if (!refresh_token || refresh_token === credentials.refresh_token) throw error;
    return yield* sendSharedRefreshToken({...credentials, refresh_token});
  }
}

/** On phones, a rejection is final, because no other copy of the app uses the token. */
const redeemRefreshToken = device.platform === 'web' ? sendSharedRefreshToken : sendRefreshToken;

async function checkAccessToken(token: string): Promise<auth.TokenResponse> {
  await api.authWithAccessToken(token);
  return {access_token: token};
}

/** Sends token requests. A new request cancels a pending request of the same type. */
export function* watchAuthenticationSaga(): Generator {
  const createSignInWorker = <P>(send: SendGrant<P>) =>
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
    takeLatest(auth.AUTH_WITH_REFRESH_TOKEN_REQUEST, createSignInWorker(redeemRefreshToken)),
    takeLatest(
      auth.REFRESH_ACCESS_TOKEN_REQUEST,
      createGrantWorker(
        redeemRefreshToken,
        auth.refreshAccessTokenSuccess,
        auth.refreshAccessTokenFailure,
        [auth.AUTH_SUCCESS],
      ),
    ),
  ]);
}

/** OAuth error codes after which a retry with the same credentials can never succeed. */
const REJECTED_GRANT_CODES: unknown[] = ['invalid_grant', 'invalid_client', 'unauthorized_client'];

/** Matches error texts that name a different cause than wrong credentials, such as a rate limit. */
const NON_GRANT_ERRORS =
  /(invalid|bad|malformed).?request|invalid_(token|scope)|unsupported|too.?many|(rate|request).?limit|throttl|slow.?down|later|maintenance|unavailable|(server|internal|unexpected).?error|time.?out/i;

/**
 * Whether the server has rejected the credentials, so that the player must sign in again. Only
 * responses in the server's error format count, because a proxy or firewall can send the same
 * status.
 */
export function isRejectedGrant(error: unknown): boolean {
  // A rejected password sign-in throws the response itself instead of an error that contains it.
  const failure = error as {response?: Partial<AxiosResponse>} & Partial<AxiosResponse>;
  const {status = 0, data} = failure?.response ?? failure ?? {};
  if (![400, 401].includes(status) || !isRecord(data)) return false;
  const {code, message} = getFirstServerError(data) ?? {};
  // Check the message too, because a code such as "err_a0" doesn't tell the cause.
  const errorTexts = [data.error, data.error_code, code, message].filter(
    text => text && ['string', 'number'].includes(typeof text),
  );
  if (errorTexts.some(text => REJECTED_GRANT_CODES.includes(text))) return true;
  // An unknown error counts as a rejection, unless its text names a different cause.
  return errorTexts.length > 0 && !errorTexts.some(text => NON_GRANT_ERRORS.test(String(text)));
}
