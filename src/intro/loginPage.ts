import {getSetting} from '#/core/config/settings';
import {toQueryParams} from '#/core/payloads';

export type LoginPage = 'login' | 'signup';

/** The address of the platform's own login or sign-up page. */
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
  /** What the app gave to the page that it has opened. */
  state?: string | null;
  /** The address is the result of that very page, and no link. */
  isResult?: boolean;
}

/**
 * The code that the login page sends back. Only an address that begins with this app's own
 * redirect address, and that answers the page the app opened itself (`state`), counts: a link made
 * by somebody else would sign the player in to that person's account. A page need not send its
 * `state` back, though, so its own result counts without one. The redirect address may end before
 * the path, as in "com.zelvan.mobile://".
 */
export function parseLoginCode(
  url: string,
  {redirectUrl, state, isResult = false}: LoginCodeOptions,
): string | undefined {
  if (!redirectUrl || !state || !url.startsWith(redirectUrl)) return undefined;
  // "zelvan://login.evil" is another address than "zelvan://login".
  if (!/^[/?&]/.test(url.slice(redirectUrl.length)) && !redirectUrl.endsWith('/')) return undefined;
  const [, query = ''] = /^[^?#]*\?([^#]*)/.exec(url) ?? [];
  // A "+" is part of a code, and no space.
  const params = new URLSearchParams(query.replaceAll('+', '%2B'));
  const states = params.getAll('state').filter(Boolean);
  const isStateValid = states.length ? states.every(sent => sent === state) : isResult;
  return isStateValid ? params.getAll('code').pop() || undefined : undefined;
}
