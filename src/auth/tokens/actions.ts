/*
 * Defines the action types and action creators through which the authentication workers talk to
 * each other. A request action starts a sign-in or a refresh, and a success or failure action with
 * the response or error as payload ends it. Workers wait for the type strings, while the creators
 * fix the payload type for each of them.
 */
import type {OAuthClient} from '#/auth/oauthClient';
import {createPayloadedAction} from '#/core/store/createReducer';
import {UNAUTH} from '#/core/store/session';

/**
 * UNAUTH is taken from the session store, so that a sign-out has the same type there and here. "as
 * const" keeps the literal string types.
 */
export const legacyAuthActionTypes = {
  AUTH_WITH_PASSWORD_REQUEST: 'AUTH_WITH_PASSWORD_REQUEST',
  AUTH_WITH_AUTH_CODE_REQUEST: 'AUTH_WITH_AUTH_CODE_REQUEST',
  AUTH_WITH_ACCESS_TOKEN_REQUEST: 'AUTH_WITH_ACCESS_TOKEN_REQUEST',
  AUTH_WITH_REFRESH_TOKEN_REQUEST: 'AUTH_WITH_REFRESH_TOKEN_REQUEST',
  AUTH_SUCCESS: 'AUTH_SUCCESS',
  AUTH_FAILURE: 'AUTH_FAILURE',
  CLEAR_AUTH_ERROR: 'CLEAR_AUTH_ERROR',
  REFRESH_ACCESS_TOKEN_REQUEST: 'REFRESH_ACCESS_TOKEN_REQUEST',
  REFRESH_ACCESS_TOKEN_SUCCESS: 'REFRESH_ACCESS_TOKEN_SUCCESS',
  REFRESH_ACCESS_TOKEN_FAILURE: 'REFRESH_ACCESS_TOKEN_FAILURE',
  ACCESS_TOKEN_EXPIRING: 'ACCESS_TOKEN_EXPIRING',
  ACCESS_TOKEN_INVALID: 'ACCESS_TOKEN_INVALID',
  SET_ACCESS_TOKEN: 'SET_ACCESS_TOKEN',
  LOGOUT: 'LOGOUT',
  UNAUTH,
} as const;

/**
 * UNAUTH is left out, because workers import it from the session store.
 */
export const {
  AUTH_WITH_PASSWORD_REQUEST,
  AUTH_WITH_AUTH_CODE_REQUEST,
  AUTH_WITH_ACCESS_TOKEN_REQUEST,
  AUTH_WITH_REFRESH_TOKEN_REQUEST,
  AUTH_SUCCESS,
  AUTH_FAILURE,
  CLEAR_AUTH_ERROR,
  REFRESH_ACCESS_TOKEN_REQUEST,
  REFRESH_ACCESS_TOKEN_SUCCESS,
  REFRESH_ACCESS_TOKEN_FAILURE,
  ACCESS_TOKEN_EXPIRING,
  ACCESS_TOKEN_INVALID,
  SET_ACCESS_TOKEN,
  LOGOUT,
} = legacyAuthActionTypes;

/** The actions that start a sign-in. Each of them cancels a sign-in that is still pending. */
export const SIGN_IN_REQUESTS: readonly string[] = [
  AUTH_WITH_PASSWORD_REQUEST,
  AUTH_WITH_AUTH_CODE_REQUEST,
  AUTH_WITH_ACCESS_TOKEN_REQUEST,
  AUTH_WITH_REFRESH_TOKEN_REQUEST,
];

export interface PasswordCredentials extends OAuthClient {
  username: string;
  password: string;
  captchaToken?: string;
  pin?: string;
  pinType?: string;
}

export interface CodeCredentials extends OAuthClient {
  code: string;
}

/**
 * Built by adding the stored refresh token to the result of getOAuthClient.
 */
export interface RefreshCredentials extends OAuthClient {
  refresh_token: string;
}

/** The fields of the token endpoint's response that the app uses. */
export interface TokenResponse {
  access_token: string;
  /** Lifetime of the access token in seconds. */
  expires_in?: number;
  /**
   * If it is missing, authSuccessWorker leaves the keychain as it is.
   */
  refresh_token?: string;
}

export const authWithPassword = createPayloadedAction<PasswordCredentials>(
  AUTH_WITH_PASSWORD_REQUEST,
);
export const authWithAuthCode = createPayloadedAction<CodeCredentials>(AUTH_WITH_AUTH_CODE_REQUEST);
/**
 * The payload is the token itself, without client credentials.
 */
export const authWithAccessToken = createPayloadedAction<string>(AUTH_WITH_ACCESS_TOKEN_REQUEST);
/**
 * Starts a sign-in at start-up and ends in AUTH_SUCCESS or AUTH_FAILURE. To renew the token of a
 * player who is already signed in, use refreshAccessToken, which has its own result types and
 * isn't one of SIGN_IN_REQUESTS.
 */
export const authWithRefreshToken = createPayloadedAction<RefreshCredentials>(
  AUTH_WITH_REFRESH_TOKEN_REQUEST,
);
export const authSuccess = createPayloadedAction<TokenResponse>(AUTH_SUCCESS);
/**
 * The payload is the raw error. isRejectedGrant decides from it whether the login is lost or may
 * be tried again.
 */
export const authFailure = createPayloadedAction<unknown>(AUTH_FAILURE);
export const clearAuthError = createPayloadedAction(CLEAR_AUTH_ERROR);
export const refreshAccessToken = createPayloadedAction<RefreshCredentials>(
  REFRESH_ACCESS_TOKEN_REQUEST,
);
export const refreshAccessTokenSuccess = createPayloadedAction<TokenResponse>(
  REFRESH_ACCESS_TOKEN_SUCCESS,
);
export const refreshAccessTokenFailure = createPayloadedAction<unknown>(
  REFRESH_ACCESS_TOKEN_FAILURE,
);
export const setAccessToken = createPayloadedAction<string>(SET_ACCESS_TOKEN);
/**
 * May be dispatched repeatedly, because watchTokenExpiry ignores it while a refresh is running.
 */
export const accessTokenExpiring = createPayloadedAction(ACCESS_TOKEN_EXPIRING);
export const accessTokenInvalid = createPayloadedAction(ACCESS_TOKEN_INVALID);
/**
 * watchTokens deletes the tokens on this action, not on LOGOUT.
 */
export const unauth = createPayloadedAction(UNAUTH);
export const logout = createPayloadedAction<{shouldKeepUserContent: boolean}>(LOGOUT);

/** A sign-in hasn't received a response yet, or the service couldn't be reached. */
export const signInUnanswered = createPayloadedAction('SIGN_IN_UNANSWERED');
/** The service has responded to a sign-in, but neither with a token nor with a rejection. */
export const signInServerFailed = createPayloadedAction('SIGN_IN_SERVER_FAILED');
