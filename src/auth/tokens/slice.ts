import {createReducer} from '#/core/store/createReducer';
import {clientTimeNow} from '#/core/time/clock';
import * as types from './actions';

/**
 * Progress of a sign-in or sign-out. During "unanswered" and "serverFailing", the player is neither
 * signed in nor signed out, because the app is still trying to sign in.
 */
export type SignInPhase = 'idle' | 'signingIn' | 'unanswered' | 'serverFailing' | 'signingOut';

export interface AuthState {
  phase: SignInPhase;
  /** Whether a sign-in request is pending, including retries. */
  isFetching: boolean;
  error: unknown;
}

const initialAuth: AuthState = {phase: 'idle', isFetching: false, error: null};

function beginSignIn(state: AuthState) {
  // Keep "unanswered" and "serverFailing" during a retry, so that the error stays on the screen.
  if (state.phase === 'idle') state.phase = 'signingIn';
  state.isFetching = true;
  state.error = null;
}

/** The progress of a sign-in or sign-out, and the error of the last failed sign-in. */
export const auth = createReducer(initialAuth, {
  [types.AUTH_WITH_PASSWORD_REQUEST]: beginSignIn,
  [types.AUTH_WITH_AUTH_CODE_REQUEST]: beginSignIn,
  [types.AUTH_WITH_ACCESS_TOKEN_REQUEST]: beginSignIn,
  [types.AUTH_WITH_REFRESH_TOKEN_REQUEST]: beginSignIn,
  [types.AUTH_SUCCESS]: () => initialAuth,
  // This also resets the phase. If the startup sign-in will retry, its worker sets the phase again.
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
  /** Lifetime of the access token in seconds. */
  expires_in?: number;
  /** When the access token was received, in ms according to the phone's clock. */
  receivedAt?: number;
  isInvalid: boolean;
  /** How many access tokens were rejected and replaced since the sign-in. */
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

/** The access token of the signed-in user. It is never written to the phone's storage. */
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
