import {openExternalUrl} from '#/core/externalUrls';
import logger from '#/core/log/logger';
import {parseZelvanLink} from '#/core/webSite';
import {openScreenFromOutside} from '#/navigation/openScreenFromOutside';
import {getScreenForUrl} from './linkedPages';
import {trackWebVisit} from './trackWebVisit';

const APP_SCHEMES = /^(zelvan|com\.zelvan(\.mobile)?):/i;
/** Pages of the website that have no screen in the app, so their links only open the app. */
const ENTRY_PATHS = /^(\/[\w-]+)?\/(home|open-id)(\/|$)/;

/** Whether a URL only opens the app, and no specific screen. */
export function isAppEntryUrl(url: string): boolean {
  return APP_SCHEMES.test(url) || ENTRY_PATHS.test(parseZelvanLink(url)?.pathname ?? '');
}

/** Opens the app's screen for a URL, or the browser if the app has no such screen. */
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
    logger.warn("Couldn't open a URL", error);
  }
}
