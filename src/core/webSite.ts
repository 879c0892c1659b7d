import {getSetting} from './config/settings';

/** Returns the origin of the platform's website, without a trailing slash. */
export const getZelvanDomain = (): string => getSetting('_ZELVAN_DOMAIN_');

/** Returns the host name of a URL, or undefined if the URL is invalid. */
export function getHostname(url: string): string | undefined {
  try {
    return new URL(url).hostname.toLowerCase();
  } catch {
    return undefined;
  }
}

/** Returns the URL of a page on the platform's website. */
export function makeZelvanLink(path: string, language = 'en'): string {
  return `${getZelvanDomain()}/${language}/${path.replace(/^\//, '')}`;
}

export interface WebPage {
  pathname: string;
  /** The decoded segments of the path, without the language. */
  segments: string[];
  query: URLSearchParams;
}

/** Returns the page to which a URL of the platform's website leads, or undefined for other URLs. */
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
