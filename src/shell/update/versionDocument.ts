import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';

/** What the platform publishes of the app: which versions may run, and where the stores have it. */
export interface VersionDocument {
  minimumVersion: string;
  iosLink?: string;
  iosId?: string;
  androidLink?: string;
  androidId?: string;
}

/** The app starts once it knows this, so it doesn't wait for ever. */
const RESPONSE_TIMEOUT_MS = 5000;

export const makeZelvanMobileCdnLink = (path: string): string =>
  `${getSetting('__CDN_URL__')}/mobile/${path.replace(/^\//, '')}`;

export async function fetchVersionDocument(): Promise<VersionDocument> {
  const abortController = new AbortController();
  const timer = setTimeout(() => abortController.abort(), RESPONSE_TIMEOUT_MS);
  try {
    const link = makeZelvanMobileCdnLink('mobiledata/mobile-data.json');
    const response = await fetch(link, {signal: abortController.signal});
    const document = response.ok ? await response.json() : undefined;
    if (typeof document?.minimumVersion !== 'string') throw new Error('No version document');
    return document;
  } finally {
    clearTimeout(timer);
  }
}

const parseVersion = (version: string): number[] =>
  version.split('.').map(part => Number.parseInt(part, 10) || 0);

/**
 * Whether a version is below another, by the parts that both have: "1.9" is below "1.10", and stands
 * for each 1.9.
 */
export function isOlderVersion(installed: string, minimum: string): boolean {
  const [installedParts, minimumParts] = [parseVersion(installed), parseVersion(minimum)];
  if (installedParts.length !== minimumParts.length)
    logger.error('version number format is incorrect');
  for (const [i, part] of installedParts.entries()) {
    const difference = part - (minimumParts[i] ?? part);
    if (difference !== 0) return difference < 0;
  }
  return false;
}

/** Where a phone's store shows the app; nothing when the document doesn't say. */
export function getStoreLink(document: VersionDocument, platform: string): string | null {
  const {iosLink, iosId, androidLink, androidId} = document;
  if (platform === 'ios') return iosLink && iosId ? `${iosLink}/${iosId}` : null;
  return androidLink && androidId ? `${androidLink}?id=${androidId}` : null;
}
