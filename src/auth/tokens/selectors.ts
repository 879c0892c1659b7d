import type {RootState} from '#/app/rootReducer';
import {makeDecayer} from '#/core/time/backoff';
import {clientTimeNow} from '#/core/time/clock';
import type {SignInPhase} from './slice';

const TWO_FACTOR_REQUIRED = 'AUTH_4';

export const selectAccessToken = (state: RootState): string | undefined =>
  state.tokens.access_token;

export const selectIsLoggedIn = (state: RootState): boolean => Boolean(selectAccessToken(state));

export const selectExpiresInMs = (state: RootState): number | undefined =>
  state.tokens.expires_in ? state.tokens.expires_in * 1000 : undefined;

/** A token from the future is of unknown age, since the phone's clock has been set back: too old. */
export function selectTokenAge({tokens}: RootState): number {
  const age = clientTimeNow() - (tokens.receivedAt ?? 0);
  return age < 0 ? Number.POSITIVE_INFINITY : age;
}

/** How long the access token still lives, in ms; endless when the server named no end. */
export function selectTokenTimeLeft(state: RootState): number {
  const lifetime = selectExpiresInMs(state);
  return lifetime ? lifetime - selectTokenAge(state) : Number.POSITIVE_INFINITY;
}

export const selectIsTokenInvalid = (state: RootState): boolean => state.tokens.isInvalid;

/**
 * Whether requests can use the access token. That one service has refused it says nothing of the
 * others: they don't wait for its replacement.
 */
export const selectIsTokenUnexpired = (state: RootState): boolean => selectTokenTimeLeft(state) > 0;

const MAX_IMMEDIATE_REPLACEMENTS = 2;
const getMinReplaceableAge = makeDecayer({size: 4000, decay: 2, maxSize: 600_000});

/**
 * Whether a refused access token may be replaced. A service that refuses good tokens would refuse
 * the next one too, and each new token has the whole app load anew: so it has to grow older every
 * time. One that has died while the app was away is old enough.
 */
export function selectIsTokenReplaceable(state: RootState): boolean {
  const delayedReplacements = state.tokens.replacedCount - MAX_IMMEDIATE_REPLACEMENTS;
  return (
    delayedReplacements < 0 || selectTokenAge(state) >= getMinReplaceableAge(delayedReplacements)
  );
}

export const selectIsFetching = (state: RootState): boolean => state.auth.isFetching;

export const selectSignInPhase = (state: RootState): SignInPhase => state.auth.phase;

/** The player wants to leave, and the platform is still being told. */
export const selectIsSigningOut = (state: RootState): boolean => state.auth.phase === 'signingOut';

/** Whether the last sign-in has come to nothing. One with a stored login leaves no trace here. */
export const selectHasSignInFailed = (state: RootState): boolean => Boolean(state.auth.error);

/** The server's code for a password sign-in that it turned down. */
export const selectErrorCode = (state: RootState): string | undefined =>
  (state.auth.error as {data?: {error_code?: string}} | null)?.data?.error_code;

export const selectIsTwoFactorRequired = (state: RootState): boolean =>
  selectErrorCode(state) === TWO_FACTOR_REQUIRED;
