import {getSetting} from '#/core/config/settings';
import {getHostname, getZelvanDomain} from '#/core/webSite';

/** Our web site's host, for a player that asks who shows it. */
const getWebHost = (): string =>
  getHostname(getSetting('_ZELVAN_DOMAIN_')) ?? getSetting('_ZELVAN_DOMAIN_');

const toFlag = (flag: boolean) => (flag ? '1' : '0');

/** The address under which a video host's player starts by itself or not, with sound or without. */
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

/** A stranger's page names its player. Only the platform's own site may do without encryption. */
export const isSafePlayerUrl = (url: string): boolean =>
  /^https:\/\//i.test(url) || url.startsWith(`${getZelvanDomain()}/`);

/** Whether an address leads to the site of a video host, not just names one. */
export const isVideoHostUrl = (url: string): boolean =>
  /^https:\/\/([\w-]+\.)*(twitch\.tv|youtube\.com)([/?#]|$)/i.test(url);
