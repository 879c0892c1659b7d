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
  /** Whether the URL is the result of the page that the app opened, and not just any link. */
  isResult?: boolean;
}

/**
 * Returns the login code from the URL with which the login page opens the app again. The URL must
 * start with the app's redirect URL and contain the page's `state`. Otherwise an attacker's link
 * could sign the player in to the attacker's account. Only the result of the page itself may lack
 * the `state`, because the platform may not send it back. The redirect URL may end before the path,
 * as in "com.zelvan.mobile://".
 */
export function parseLoginCode(
  url: string,
  {redirectUrl, state, isResult = false}: LoginCodeOptions,
): string | undefined {
  if (!redirectUrl || !state || !url.startsWith(redirectUrl)) return undefined;
  // The redirect URL "zelvan://login" must not match "zelvan://login.evil".
  if (!/^[/?&]/.test(url.slice(redirectUrl.length)) && !redirectUrl.endsWith('/')) return undefined;
  const [, query = ''] = /^[^?#]*\?([^#]*)/.exec(url) ?? [];
  // `URLSearchParams` would convert a "+" to a space, but it can be part of the code.
  const params = new URLSearchParams(query.replaceAll('+', '%2B'));
  const states = params.getAll('state').filter(Boolean);
  const isStateValid = states.length ? states.every(sent => sent === state) : isResult;
  return isStateValid ? params.getAll('code').pop() || undefined : undefined;
}
