import {getSetting} from '#/core/config/settings';
import {connectivity} from '#/platform/connectivity';

const TIME_LIMIT_MS = 10_000;
const ATTEMPTS = 3;

/** Where every short link begins. */
export const getDynamicLinkDomain = (): string => getSetting('__DYNAMIC_LINK_DOMAIN__');

export function isShortLink(url: string): boolean {
  const domain = getDynamicLinkDomain();
  return domain !== '' && url.startsWith(`${domain}/`);
}

function untilConnected(): Promise<void> {
  let stop: () => void;
  return new Promise<void>(resolve => {
    stop = connectivity.onChange(isConnected => isConnected && resolve());
  }).finally(() => stop());
}

async function redirectOf(url: string, attempt = 1): Promise<string> {
  try {
    const signal = AbortSignal.timeout(TIME_LIMIT_MS);
    return (await fetch(url, {method: 'HEAD', signal})).url;
  } catch (error) {
    // A phone that wakes up for a link may have no network in its first moment, or for longer.
    if (attempt === ATTEMPTS) throw error;
    await new Promise(resolve => setTimeout(resolve, 500 * attempt));
    await untilConnected();
    return redirectOf(url, attempt + 1);
  }
}

/** The address at full length. The service of short links answers one that it knows by a redirect. */
export async function resolveShortLink(url: string): Promise<string | undefined> {
  const target = await redirectOf(url);
  return isShortLink(target) ? undefined : target;
}
