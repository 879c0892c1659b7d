import {isNetworkOrIdempotentRequestError} from 'axios-retry';
import {takeEvery} from 'redux-saga/effects';
import {AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS, SET_ACCESS_TOKEN} from '#/auth/tokens/actions';
import {env} from '#/core/config/env';
import {type CallOptions, RestClient} from '#/core/rest/client';
import {UNAUTH} from '#/core/store/session';
import {clientTimeNow} from '#/core/time/clock';

/**
 * The client for the chat server's own REST API. The platform's API has another client,
 * `zelvanApi`.
 */
export const chatApi = new RestClient({baseUrl: env(process.env.__XMPP_REST_HOST__), retry: true});
chatApi.configure({convertResponseKeys: true});

const SLOW_CONNECTION = {delayUnitMs: 1000, maxDurationMs: 6500};
const FAST_CONNECTION = {delayUnitMs: 500, maxDurationMs: 3000};

/** Only some platforms provide `navigator.connection`. On others, the connection counts as fast. */
function getRetryTiming() {
  const {connection} = (globalThis.navigator ?? {}) as {connection?: {effectiveType?: string}};
  return ['slow-2g', '2g'].includes(connection?.effectiveType ?? '')
    ? SLOW_CONNECTION
    : FAST_CONNECTION;
}

const getRetryDelay = (retries: number): number =>
  Math.floor((Math.random() + 0.5) * 2 ** Math.min(retries, 8)) * getRetryTiming().delayUnitMs;

/** Creates options that stop the retries after a few seconds, because players don't wait longer. */
export function createRetryOptions(): CallOptions {
  const startedAt = clientTimeNow();
  return {
    'axios-retry': {
      retryDelay: getRetryDelay,
      retryCondition: error => {
        const nextDelay = getRetryDelay(error.config?.['axios-retry']?.retryCount ?? 0);
        const durationUntilRetry = clientTimeNow() - startedAt + nextDelay;
        const isInTime = durationUntilRetry <= getRetryTiming().maxDurationMs;
        return isInTime && isNetworkOrIdempotentRequestError(error);
      },
    },
  };
}

type TokenAction = {type: string; payload?: string | {access_token: string}};

/** Passes each new access token to the chat's REST client, and removes it after a sign-out. */
export function* watchChatTokens(): Generator {
  yield takeEvery(
    [SET_ACCESS_TOKEN, AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS, UNAUTH],
    ({payload}: TokenAction) =>
      chatApi.setAccessToken(
        (typeof payload === 'object' ? payload?.access_token : payload) ?? null,
      ),
  );
}
