import {getSetting} from '#/core/config/settings';
import {toQueryParams} from '#/core/payloads';

export type LoginPage = 'login' | 'signup';

export function getLoginPageUrl(page: LoginPage, clientId: string, state: string): string {
  const query = toQueryParams({
    client_id: clientId,
    response_type: 'code',
    redirect_popup: 'true',
    state,
  });
  return `${getSetting('__OAUTH_URL__')}${page === 'signup' ? '/signup' : ''}?${query}`;
}

interface LoginCodeOptions {
  redirectUrl: string;
  /** The random `state` parameter that the app passed to the login page. */
  state?: string | null;
  /**
   * Whether the URL is the result of a login page that the app has opened. Otherwise the URL is
   * from a link, which anyone could have created.
   */
  isResult?: boolean;
}

/**
 * Returns the login code from the URL with which the login page redirects to the app. The URL must
 * contain the `state` that the app passed to the page, because an attacker's link could otherwise
 * sign the player in to the attacker's account.
 *
 * If `isResult` is set, a URL without a `state` is also accepted, because the platform might not
 * send the `state` back.
 */
export function parseLoginCode(
  url: string,
  {redirectUrl, state, isResult = false}: LoginCodeOptions,
): string | undefined {
  if (!redirectUrl || !state || !url.startsWith(redirectUrl)) return undefined;
  // The redirect URL "zelvan://login" must not match "zelvan://login.evil". But if it ends with a
  // slash, as in "zelvan://", any path can follow.
  if (!/^[/?&]/.test(url.slice(redirectUrl.length)) && !redirectUrl.endsWith('/')) return undefined;
  const [, query = ''] = /^[^?#]*\?([^#]*)/.exec(url) ?? [];
  // `URLSearchParams` would convert a "+" to a space, but the login code can contain a "+".
  const params = new URLSearchParams(query.replaceAll('+', '%2B'));
  const receivedStates = params.getAll('state').filter(Boolean);
  const isStateValid = receivedStates.length
    ? receivedStates.every(received => received === state)
    : isResult;
  return isStateValid ? params.getAll('code').pop() || undefined : undefined;
}
