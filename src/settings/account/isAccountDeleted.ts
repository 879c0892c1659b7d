import {authWithAccessToken} from '#/auth/account/api';
import {getCurrentSession} from '#/auth/session/api';
import {getHttpStatus, isInvalidTokenError, isNotFound} from '#/core/rest/errors';
import {getSessionNumber} from '#/core/store/session';

/**
 * Returns whether an account was deleted although the deletion request seemed to fail. `session`
 * and `token` must be from before the deletion request.
 */
export async function isAccountDeleted(session: number, token: string): Promise<boolean> {
  const wasSignedIn = session === getSessionNumber();
  const accountRequest = wasSignedIn ? getCurrentSession() : authWithAccessToken(token);
  const failure = await accountRequest.then(
    () => undefined,
    error => error,
  );
  const isSignedIn = session === getSessionNumber();
  // The request signed the player out because the access token couldn't be renewed. Right after a
  // deletion request, this means that the account was deleted.
  if (wasSignedIn && !isSignedIn) return true;
  // The access token was rejected, but couldn't be renewed yet, for example because the server was
  // down. The account might still exist.
  if (wasSignedIn && isInvalidTokenError(failure)) return false;
  return isNotFound(failure) || getHttpStatus(failure) === 401;
}
