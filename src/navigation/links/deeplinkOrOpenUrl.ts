import {openExternalUrl} from '#/core/externalUrls';
import logger from '#/core/log/logger';
import {parseZelvanLink} from '#/core/webSite';
import {openScreenFromOutside} from '#/navigation/openScreenFromOutside';
import {getScreenForUrl} from './linkedPages';
import {trackWebVisit} from './trackWebVisit';

const APP_SCHEMES = /^(zelvan|com\.zelvan(\.mobile)?):/i;
/** Pages of the web site that have nothing to show beyond the app itself. */
const ENTRY_PATHS = /^(\/[\w-]+)?\/(home|open-id)(\/|$)/;

/** Whether an address does no more than open the app. */
export function isAppEntryUrl(url: string): boolean {
  return APP_SCHEMES.test(url) || ENTRY_PATHS.test(parseZelvanLink(url)?.pathname ?? '');
}

/** Follows an address: to a screen where the app has one for it, else out of the app. */
export async function deeplinkOrOpenUrl(url: string, referringScreen?: string): Promise<void> {
  const screen = getScreenForUrl(url);
  if (screen) {
    openScreenFromOutside(screen, 'Deeplink');
    return;
  }
  if (isAppEntryUrl(url)) return;
  try {
    if (await openExternalUrl(url)) trackWebVisit(url, referringScreen);
  } catch (error) {
    logger.warn('Could not open an address', error);
  }
}
