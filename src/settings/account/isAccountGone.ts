import {authWithAccessToken} from '#/auth/account/api';
import {getCurrentSession} from '#/auth/session/api';
import {isNotFound, isTokenRefusal, statusOf} from '#/core/rest/errors';
import {currentSession} from '#/core/store/session';

/**
 * Whether an account is gone whose deletion had no answer. Its login goes with it and can't be
 * renewed, which signs out. A token that has only run out, or can't be renewed just now, says nothing.
 */
export async function isAccountGone(session: number, token: string): Promise<boolean> {
  const isSignedIn = session === currentSession();
  const failure = await (isSignedIn ? getCurrentSession() : authWithAccessToken(token)).then(
    () => undefined,
    error => error,
  );
  if (isSignedIn && session !== currentSession()) return true;
  if (isSignedIn && isTokenRefusal(failure)) return false;
  return isNotFound(failure) || statusOf(failure) === 401;
}
