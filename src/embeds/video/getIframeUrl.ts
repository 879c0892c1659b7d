import {getSetting} from '#/core/config/settings';
import {getHostname, getZelvanDomain} from '#/core/webSite';

/** Returns the host of our website. Twitch's player requires it as the `parent` parameter. */
const getWebHost = (): string =>
  getHostname(getSetting('_ZELVAN_DOMAIN_')) ?? getSetting('_ZELVAN_DOMAIN_');

const toFlag = (flag: boolean) => (flag ? '1' : '0');

/** Adds the parameters for autoplay and sound to a player's URL. Each video site has its own. */
export function getIframeUrl(url: string, autoplay = false, muted = false): string {
  const urlStart = `${url}${url.includes('?') ? '&' : '?'}autoplay=`;
  if (url.includes('twitch.tv')) {
    return `${urlStart}${autoplay}&muted=${muted}&parent=${getWebHost()}&migration=true`;
  }
  if (url.includes('medal.tv')) {
    return `${urlStart}${toFlag(autoplay)}&muted=${toFlag(muted)}&loop=0`;
  }
  if (url.includes('youtube.com')) {
    return url.includes('autoplay') ? url : urlStart + toFlag(autoplay);
  }
  return `${urlStart}${autoplay}&muted=${muted}`;
}

/**
 * Whether a player's URL may be opened. The linked page chooses this URL, so only HTTPS is allowed.
 * The platform's own website is exempt.
 */
export const isSafePlayerUrl = (url: string): boolean =>
  /^https:\/\//i.test(url) || url.startsWith(`${getZelvanDomain()}/`);

/** Whether a URL belongs to Twitch or YouTube, and doesn't just contain their names. */
export const isVideoHostUrl = (url: string): boolean =>
  /^https:\/\/([\w-]+\.)*(twitch\.tv|youtube\.com)([/?#]|$)/i.test(url);
