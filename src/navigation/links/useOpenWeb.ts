/*
 * Turns a website path into a URL for the user's locale, opens it in the in-app browser and then
 * tracks the visit. A failure is logged and handed to `deeplinkOrOpenUrl`.
 */
import {useRoute} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import logger from '#/core/log/logger';
import {makeZelvanLink} from '#/core/webSite';
import {inAppBrowser} from '#/platform/inAppBrowser';
import {deeplinkOrOpenUrl} from './deeplinkOrOpenUrl';
import {trackWebVisit} from './trackWebVisit';

/** Returns a function that opens a page of the website in the in-app browser. */
export function useOpenWeb(path: string, referringScreen?: string) {
  const {locale} = useIntl();
  const {name} = useRoute();
  const openWeb = async () => {
    if (!path) return;
    const url = makeZelvanLink(path, locale);
    // `name` is the route that renders the hook, whichever screen is in front later.
    const screen = referringScreen ?? name;
    try {
      await inAppBrowser.open(url);
      trackWebVisit(url, screen);
    } catch (error) {
      logger.warn(error);
      await deeplinkOrOpenUrl(url, referringScreen);
    }
  };
  return {openWeb};
}
