import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';

/** The oldest supported version of the app, and the app's links in the stores. */
export interface VersionDocument {
  minimumVersion: string;
  iosLink?: string;
  iosId?: string;
  androidLink?: string;
  androidId?: string;
}

/** The app can't start before this request is done, so don't wait forever. */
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
    if (typeof document?.minimumVersion !== 'string')
      throw new Error('The version document is missing or invalid');
    return document;
  } finally {
    clearTimeout(timer);
  }
}

const parseVersion = (version: string): number[] =>
  version.split('.').map(part => Number.parseInt(part, 10) || 0);

/**
 * Whether the installed version is older than the minimum. Only compares the parts that both
 * versions have, so "1.9" isn't older than "1.9.1".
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

/** Returns the app's page in the phone's store, or null if the document lacks it. */
export function getStoreLink(document: VersionDocument, platform: string): string | null {
  const {iosLink, iosId, androidLink, androidId} = document;
  if (platform === 'ios') return iosLink && iosId ? `${iosLink}/${iosId}` : null;
  return androidLink && androidId ? `${androidLink}?id=${androidId}` : null;
}
