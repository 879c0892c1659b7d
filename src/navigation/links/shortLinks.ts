import {getSetting} from '#/core/config/settings';
import {connectivity} from '#/platform/connectivity';

const REQUEST_TIMEOUT_MS = 10_000;
const MAX_ATTEMPTS = 3;

/** Returns the domain of all short links, including "https://". */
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
    if (attempt === MAX_ATTEMPTS) throw error;
    // Wait before the next attempt, because the phone might have just woken up and need a moment to
    // connect.
    await new Promise(resolve => setTimeout(resolve, 500 * attempt));
    await waitForConnection();
    return fetchRedirectUrl(url, attempt + 1);
  }
}

/** Resolves to the full URL of a short link, or to undefined if the short link is unknown. */
export async function resolveShortLink(url: string): Promise<string | undefined> {
  const target = await fetchRedirectUrl(url);
  return isShortLink(target) ? undefined : target;
}
