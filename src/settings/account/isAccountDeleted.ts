import {authWithAccessToken} from '#/auth/account/api';
import {getCurrentSession} from '#/auth/session/api';
import {getHttpStatus, isInvalidTokenError, isNotFound} from '#/core/rest/errors';
import {getSessionNumber} from '#/core/store/session';

/**
 * Requests the account to find out whether a deletion that got no response has worked. `session`
 * and `token` must be from before the deletion.
 */
export async function isAccountDeleted(session: number, token: string): Promise<boolean> {
  const wasSignedIn = session === getSessionNumber();
  const accountRequest = wasSignedIn ? getCurrentSession() : authWithAccessToken(token);
  const failure = await accountRequest.then(
    () => undefined,
    error => error,
  );
  const isSignedIn = session === getSessionNumber();
  // A deleted account gets no new access token, so the request has signed the player out.
  if (wasSignedIn && !isSignedIn) return true;
  // The access token was rejected and can't be replaced at the moment. That proves nothing.
  if (wasSignedIn && isInvalidTokenError(failure)) return false;
  return isNotFound(failure) || getHttpStatus(failure) === 401;
}
