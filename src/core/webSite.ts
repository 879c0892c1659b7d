import {getSetting} from './config/settings';

/** The origin of the platform's web site: scheme and host, without a "/" at its end. */
export const getZelvanDomain = (): string => getSetting('_ZELVAN_DOMAIN_');

/** The host that an address leads to; nothing for what is no address. */
export function getHostname(url: string): string | undefined {
  try {
    return new URL(url).hostname.toLowerCase();
  } catch {
    return undefined;
  }
}

/** The address of a page of the web site. */
export function makeZelvanLink(path: string, language = 'en'): string {
  return `${getZelvanDomain()}/${language}/${path.replace(/^\//, '')}`;
}

export interface WebPage {
  pathname: string;
  /** The path without its language, as decoded segments. */
  segments: string[];
  query: URLSearchParams;
}

/** The page of the web site that an address names; nothing for every other address. */
export function parseZelvanLink(url: string): WebPage | undefined {
  try {
    const {origin, pathname, searchParams} = new URL(url);
    if (origin !== new URL(getZelvanDomain()).origin) return undefined;
    const [, _language, ...segments] = pathname.replace(/\/$/, '').split('/');
    return {pathname, segments: segments.map(decodeURIComponent), query: searchParams};
  } catch {
    return undefined;
  }
}
