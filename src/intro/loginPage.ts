import {setting} from '#/core/config/settings';
import {toQueryParams} from '#/core/payloads';

export type LoginPage = 'login' | 'signup';

/** The address of the platform's own login or sign-up page. */
export function loginPageUrl(page: LoginPage, clientId: string, state: string): string {
  const query = toQueryParams({
    client_id: clientId,
    response_type: 'code',
    redirect_popup: 'true',
    state,
  });
  return `${setting('__OAUTH_URL__')}${page === 'signup' ? '/signup' : ''}?${query}`;
}

/**
 * The code that the login page sends back. Only an address that begins with this app's own
 * redirect address, and that answers the page the app opened itself (`state`), counts: a link made
 * by somebody else would sign the player in to that person's account.
 */
export function readLoginCode(
  url: string,
  {redirectUrl, state}: {redirectUrl: string; state?: string | null},
): string | undefined {
  if (!redirectUrl || !state || !url.startsWith(redirectUrl)) return undefined;
  const [, query = ''] = /^\/?\?([^#]*)/.exec(url.slice(redirectUrl.length)) ?? [];
  const params = new URLSearchParams(query);
  return params.get('state') === state ? params.getAll('code').pop() || undefined : undefined;
}
