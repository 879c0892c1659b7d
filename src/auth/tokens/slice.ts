import {createReducer} from '#/core/store/createReducer';
import {clientTimeNow} from '#/core/time/clock';
import * as types from './actions';

/**
 * Where somebody stands who isn't in the app. In trouble, the stored login is tried again until the
 * service takes it or turns it down: this is neither signed in nor signed out.
 */
export type SignInPhase = 'idle' | 'signingIn' | 'unanswered' | 'serverFailing' | 'signingOut';

export interface AuthState {
  phase: SignInPhase;
  /** Whether the service is being asked, be it for the first time or again. */
  isFetching: boolean;
  error: unknown;
}

const initialAuth: AuthState = {phase: 'idle', isFetching: false, error: null};

function beginSignIn(state: AuthState) {
  // Who is in trouble is told so until it is over.
  if (state.phase === 'idle') state.phase = 'signingIn';
  state.isFetching = true;
  state.error = null;
}

/** How far the way in or out is, and why the last sign-in failed. */
export const auth = createReducer(initialAuth, {
  [types.AUTH_WITH_PASSWORD_REQUEST]: beginSignIn,
  [types.AUTH_WITH_AUTH_CODE_REQUEST]: beginSignIn,
  [types.AUTH_WITH_ACCESS_TOKEN_REQUEST]: beginSignIn,
  [types.AUTH_WITH_REFRESH_TOKEN_REQUEST]: beginSignIn,
  [types.AUTH_SUCCESS]: () => initialAuth,
  // The start-up says so when it will try again.
  [types.AUTH_FAILURE]: (_, error: unknown) => ({...initialAuth, error}),
  [types.CLEAR_AUTH_ERROR](state) {
    state.error = null;
  },
  [types.signInUnanswered.type](state) {
    state.phase = 'unanswered';
  },
  [types.signInServerFailed.type](state) {
    state.phase = 'serverFailing';
  },
  [types.LOGOUT](state) {
    state.phase = 'signingOut';
  },
});

export interface TokensState {
  access_token?: string;
  /** Seconds. */
  expires_in?: number;
  /** When the access token came, by the clock of this phone. */
  receivedAt?: number;
  isInvalid: boolean;
  /** How many of this sign-in's tokens were refused and have been replaced. */
  replacedCount: number;
}

const initialTokens: TokensState = {isInvalid: false, replacedCount: 0};

function storeTokenResponse(state: TokensState, response: types.TokenResponse) {
  state.access_token = response.access_token;
  if (response.expires_in) state.expires_in = response.expires_in;
  state.receivedAt = clientTimeNow();
  if (state.isInvalid) state.replacedCount += 1;
  state.isInvalid = false;
}

/** The access token of the signed-in user. It lives in memory alone. */
export const tokens = createReducer(initialTokens, {
  [types.AUTH_SUCCESS]: storeTokenResponse,
  [types.REFRESH_ACCESS_TOKEN_SUCCESS]: storeTokenResponse,
  [types.SET_ACCESS_TOKEN](state, token?: string) {
    if (token) {
      state.access_token = token;
    } else {
      delete state.access_token;
      delete state.expires_in;
    }
  },
  [types.ACCESS_TOKEN_INVALID](state) {
    state.isInvalid = true;
  },
  [types.legacyAuthActionTypes.UNAUTH]: () => initialTokens,
});
