import {getSetting} from '#/core/config/settings';
import {getHostname, getZelvanDomain} from '#/core/webSite';

/** Our web site's host, for a player that asks who shows it. */
const webHost = (): string =>
  getHostname(getSetting('_ZELVAN_DOMAIN_')) ?? getSetting('_ZELVAN_DOMAIN_');

const asNumber = (flag: boolean) => (flag ? '1' : '0');

/** The address under which a video host's player starts by itself or not, with sound or without. */
export function getIframeUrl(url: string, autoplay = false, muted = false): string {
  const start = `${url}${url.includes('?') ? '&' : '?'}autoplay=`;
  if (url.includes('twitch.tv')) {
    return `${start}${autoplay}&muted=${muted}&parent=${webHost()}&migration=true`;
  }
  if (url.includes('medal.tv')) {
    return `${start}${asNumber(autoplay)}&muted=${asNumber(muted)}&loop=0`;
  }
  if (url.includes('youtube.com')) {
    return url.includes('autoplay') ? url : start + asNumber(autoplay);
  }
  return `${start}${autoplay}&muted=${muted}`;
}

/** A stranger's page names its player. Only the platform's own site may do without encryption. */
export const isSafePlayer = (url: string): boolean =>
  /^https:\/\//i.test(url) || url.startsWith(`${getZelvanDomain()}/`);

/** Whether an address leads to the site of a video host, not just names one. */
export const isOfVideoHost = (url: string): boolean =>
  /^https:\/\/([\w-]+\.)*(twitch\.tv|youtube\.com)([/?#]|$)/i.test(url);
