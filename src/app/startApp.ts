/*
 * Sets up the platform features first, then starts the services and hands their store to browser
 * scripts outside production. The services may start only once per process, so the same holds for
 * `startApp`.
 */
import {getSetting} from '#/core/config/settings';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {goBack, navigationRef} from '#/navigation/navigationService';
import {backButton} from '#/platform/backButton';
import {exposeToBrowserScripts} from '#/platform/browserScripts';
import {crashReporter} from '#/platform/crashReporter';
import {fonts} from '#/platform/fonts';
import {limitImageMemoryCache} from '#/platform/imageMemoryCache';
import {enableMouseScrolling} from '#/platform/mouseScrolling';
import {textServices} from '#/ui/richtext/textServices';
import {BaseProvider} from './BaseProvider';
import {startServices} from './startServices';

/**
 * Starts all parts of the app that run until the process ends. Returns the root component and its
 * props.
 */
export function startApp() {
  fonts.load();
  limitImageMemoryCache();
  textServices.openUrl = deeplinkOrOpenUrl;
  backButton.handleBrowserBack(goBack);
  enableMouseScrolling();
  const services = startServices();
  // Any value other than exactly 'prod', including a missing one, exposes the navigation and the
  // store.
  if (getSetting('__ZELVAN_ENV__') !== 'prod') {
    exposeToBrowserScripts({navigation: navigationRef, store: services.store});
  }
  return {Root: crashReporter.wrapRoot(BaseProvider), services};
}
