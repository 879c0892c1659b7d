import {isNetworkOrIdempotentRequestError} from 'axios-retry';
import {takeEvery} from 'redux-saga/effects';
import {AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS, SET_ACCESS_TOKEN} from '#/auth/tokens/actions';
import {env} from '#/core/config/env';
import {type CallOptions, RestClient} from '#/core/rest/client';
import {UNAUTH} from '#/core/store/session';
import {clientTimeNow} from '#/core/time/clock';

/** The REST side of the chat server. */
export const chatApi = new RestClient({baseUrl: env(process.env.__XMPP_REST_HOST__), retry: true});
chatApi.configure({convertResponseKeys: true});

const SLOW = {unit: 1000, budget: 6500};
const FAST = {unit: 500, budget: 3000};

/** Only some platforms tell the kind of connection; the others count as fast. */
function pace() {
  const {connection} = (globalThis.navigator ?? {}) as {connection?: {effectiveType?: string}};
  return ['slow-2g', '2g'].includes(connection?.effectiveType ?? '') ? SLOW : FAST;
}

const retryDelay = (retries: number): number =>
  Math.floor((Math.random() + 0.5) * 2 ** Math.min(retries, 8)) * pace().unit;

/** The options of one call, which is tried again only while a player would still wait for it. */
export function patientCall(): CallOptions {
  const start = clientTimeNow();
  return {
    'axios-retry': {
      retryDelay,
      retryCondition: error =>
        clientTimeNow() - start + retryDelay(error.config?.['axios-retry']?.retryCount ?? 0) <=
          pace().budget && isNetworkOrIdempotentRequestError(error),
    },
  };
}

type TokenAction = {type: string; payload?: string | {access_token: string}};

/** Keeps the chat's REST client in step with the tokens. */
export function* watchChatTokens(): Generator {
  yield takeEvery(
    [SET_ACCESS_TOKEN, AUTH_SUCCESS, REFRESH_ACCESS_TOKEN_SUCCESS, UNAUTH],
    ({payload}: TokenAction) =>
      chatApi.setAccessToken(
        (typeof payload === 'object' ? payload?.access_token : payload) ?? null,
      ),
  );
}
