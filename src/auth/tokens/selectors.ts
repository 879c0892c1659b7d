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

/**
 * Returns the age of the access token in ms. If the phone's clock was set back, the age is unknown,
 * and the result is infinite so that the token counts as old.
 */
export function selectTokenAge({tokens}: RootState): number {
  const age = clientTimeNow() - (tokens.receivedAt ?? 0);
  return age < 0 ? Number.POSITIVE_INFINITY : age;
}

/** Returns the access token's remaining lifetime in ms. Infinite if the server sent no lifetime. */
export function selectTokenTimeLeft(state: RootState): number {
  const lifetime = selectExpiresInMs(state);
  return lifetime ? lifetime - selectTokenAge(state) : Number.POSITIVE_INFINITY;
}

export const selectIsTokenInvalid = (state: RootState): boolean => state.tokens.isInvalid;

/**
 * Whether the access token hasn't expired. A token that one service has rejected still counts as
 * unexpired. Other services might accept the token, so their requests shouldn't wait for a new one.
 */
export const selectIsTokenUnexpired = (state: RootState): boolean => selectTokenTimeLeft(state) > 0;

const MAX_IMMEDIATE_REPLACEMENTS = 2;
const getMinReplaceableAge = makeDecayer({size: 4000, decay: 2, maxSize: 600_000});

/**
 * Whether the app can replace a rejected access token now. After two replacements, each token must
 * reach a minimum age, which doubles every time. Otherwise a service that rejects even valid tokens
 * would cause endless replacements.
 */
export function selectIsTokenReplaceable(state: RootState): boolean {
  const {replacedCount} = state.tokens;
  if (replacedCount < MAX_IMMEDIATE_REPLACEMENTS) return true;
  const minAge = getMinReplaceableAge(replacedCount - MAX_IMMEDIATE_REPLACEMENTS);
  return selectTokenAge(state) >= minAge;
}

/** Whether a sign-in request is pending. */
export const selectIsFetching = (state: RootState): boolean => state.auth.isFetching;

export const selectSignInPhase = (state: RootState): SignInPhase => state.auth.phase;

/** Whether the player has pressed "Logout" and the sign-out isn't complete yet. */
export const selectIsSigningOut = (state: RootState): boolean => state.auth.phase === 'signingOut';

/** Whether the last sign-in has failed. A sign-out resets this. */
export const selectHasSignInFailed = (state: RootState): boolean => Boolean(state.auth.error);

/** Returns the server's error code for a rejected password sign-in. */
export const selectErrorCode = (state: RootState): string | undefined =>
  (state.auth.error as {data?: {error_code?: string}} | null)?.data?.error_code;

export const selectIsTwoFactorRequired = (state: RootState): boolean =>
  selectErrorCode(state) === TWO_FACTOR_REQUIRED;
