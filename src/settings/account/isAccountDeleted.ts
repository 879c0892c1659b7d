import {authWithAccessToken} from '#/auth/account/api';
import {getCurrentSession} from '#/auth/session/api';
import {getHttpStatus, isInvalidTokenError, isNotFound} from '#/core/rest/errors';
import {getSessionNumber} from '#/core/store/session';

/**
 * Checks whether a deletion that got no response has worked. The login of a deleted account can't
 * be renewed, so the player is signed out. An expired token, or one that can't be renewed at the
 * moment, proves nothing.
 */
export async function isAccountDeleted(session: number, token: string): Promise<boolean> {
  const isSignedIn = session === getSessionNumber();
  const failure = await (isSignedIn ? getCurrentSession() : authWithAccessToken(token)).then(
    () => undefined,
    error => error,
  );
  if (isSignedIn && session !== getSessionNumber()) return true;
  if (isSignedIn && isInvalidTokenError(failure)) return false;
  return isNotFound(failure) || getHttpStatus(failure) === 401;
}
