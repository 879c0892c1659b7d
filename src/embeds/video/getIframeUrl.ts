import {getSetting} from '#/core/config/settings';
import {getHostname, getZelvanDomain} from '#/core/webSite';

/** Returns the host of our website. Twitch's video player requires it as the `parent` parameter. */
const getWebHost = (): string =>
  getHostname(getSetting('_ZELVAN_DOMAIN_')) ?? getSetting('_ZELVAN_DOMAIN_');

const toFlag = (flag: boolean) => (flag ? '1' : '0');

/**
 * Adds the parameters for autoplay and sound to the URL of a video player. The format of these
 * parameters depends on the website.
 */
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
 * Whether it is safe to open the URL of a video player. The URL comes from the linked web page,
 * which can't be trusted. Only allow HTTPS, except for pages of the platform's own website.
 */
export const isSafePlayerUrl = (url: string): boolean =>
  /^https:\/\//i.test(url) || url.startsWith(`${getZelvanDomain()}/`);

/**
 * Whether the host of a URL is Twitch or YouTube. For example, returns false for
 * "https://example.com/youtube.com".
 */
export const isVideoHostUrl = (url: string): boolean =>
  /^https:\/\/([\w-]+\.)*(twitch\.tv|youtube\.com)([/?#]|$)/i.test(url);
