import {authWithAccessToken} from '#/auth/account/api';
import {getCurrentSession} from '#/auth/session/api';
import {getHttpStatus, isInvalidTokenError, isNotFound} from '#/core/rest/errors';
import {getSessionNumber} from '#/core/store/session';

/**
 * Whether an account is gone whose deletion had no answer. Its login goes with it and can't be
 * renewed, which signs out. A token that has only run out, or can't be renewed just now, says nothing.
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
