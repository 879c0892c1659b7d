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
  const wasSignedIn = session === getSessionNumber();
  const accountRequest = wasSignedIn ? getCurrentSession() : authWithAccessToken(token);
  const failure = await accountRequest.then(
    () => undefined,
    error => error,
  );
  const isSignedIn = session === getSessionNumber();
  if (wasSignedIn && !isSignedIn) return true;
  if (wasSignedIn && isInvalidTokenError(failure)) return false;
  return isNotFound(failure) || getHttpStatus(failure) === 401;
}
