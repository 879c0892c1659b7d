import {getSetting} from '#/core/config/settings';
import {connectivity} from '#/platform/connectivity';

const REQUEST_TIMEOUT_MS = 10_000;
const MAX_ATTEMPTS = 3;

/** Where every short link begins. */
export const getDynamicLinkDomain = (): string => getSetting('__DYNAMIC_LINK_DOMAIN__');

export function isShortLink(url: string): boolean {
  const domain = getDynamicLinkDomain();
  return domain !== '' && url.startsWith(`${domain}/`);
}

function waitForConnection(): Promise<void> {
  let unsubscribe: () => void;
  return new Promise<void>(resolve => {
    unsubscribe = connectivity.onChange(isConnected => isConnected && resolve());
  }).finally(() => unsubscribe());
}

async function fetchRedirectUrl(url: string, attempt = 1): Promise<string> {
  try {
    const signal = AbortSignal.timeout(REQUEST_TIMEOUT_MS);
    return (await fetch(url, {method: 'HEAD', signal})).url;
  } catch (error) {
    // A phone that wakes up for a link may have no network in its first moment, or for longer.
    if (attempt === MAX_ATTEMPTS) throw error;
    await new Promise(resolve => setTimeout(resolve, 500 * attempt));
    await waitForConnection();
    return fetchRedirectUrl(url, attempt + 1);
  }
}

/** The address at full length. The service of short links answers one that it knows by a redirect. */
export async function resolveShortLink(url: string): Promise<string | undefined> {
  const target = await fetchRedirectUrl(url);
  return isShortLink(target) ? undefined : target;
}
