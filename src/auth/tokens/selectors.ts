import type {RootState} from '#/app/rootReducer';
import {clientTimeNow} from '#/core/time/clock';

const TWO_FACTOR_REQUIRED = 'AUTH_4';

export const selectAccessToken = (state: RootState): string | undefined =>
  state.tokens.access_token;

export const selectIsLoggedIn = (state: RootState): boolean => Boolean(selectAccessToken(state));

export const selectExpiresInMs = (state: RootState): number | undefined =>
  state.tokens.expires_in ? state.tokens.expires_in * 1000 : undefined;

/** How long the access token still lives, in ms; endless when the server named no end. */
export const selectTokenLifeLeft = (state: RootState): number =>
  (state.tokens.expiresAt ?? Number.POSITIVE_INFINITY) - clientTimeNow();

export const selectIsTokenInvalid = (state: RootState): boolean => state.tokens.isInvalid;

/** Whether requests can use the access token, as far as this phone knows. */
export const selectIsTokenGood = (state: RootState): boolean =>
  !selectIsTokenInvalid(state) && selectTokenLifeLeft(state) > 0;

export const selectIsFetching = (state: RootState): boolean => state.auth.isFetching;

/** Whether a stored login waits for the server to come back. */
export const selectIsSignInDelayed = (state: RootState): boolean => state.auth.isDelayed;

/** The server's code for a password sign-in that it turned down. */
export const selectErrorCode = (state: RootState): string | undefined =>
  (state.auth.error as {data?: {error_code?: string}} | null)?.data?.error_code;

export const selectIsTwoFactorRequired = (state: RootState): boolean =>
  selectErrorCode(state) === TWO_FACTOR_REQUIRED;
