/*
 * Prepares fonts, picture memory and link opening before it starts the services and wraps the root
 * component. `startServices` may run only once per process, so `startUp` may too.
 */
import {setting} from '#/core/config/settings';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {navigationRef} from '#/navigation/navigationService';
import {crashReporter} from '#/platform/crashReporter';
import {fonts} from '#/platform/fonts';
import {limitPictureMemory} from '#/platform/pictureMemory';
import {offerRemoteControl} from '#/platform/remoteControl';
import {textServices} from '#/ui/richtext/textServices';
import {BaseProvider} from './BaseProvider';
import {startServices} from './startServices';

/** Everything that runs for the life of the process, and the view that shows it. */
export function startUp() {
  fonts.load();
  limitPictureMemory();
  textServices.openAddress = deeplinkOrOpenUrl;
  const services = startServices();
  // A missing setting also differs from 'prod', so remote control is offered then as well.
  if (setting('__ZELVAN_ENV__') !== 'prod') {
    offerRemoteControl({navigation: navigationRef, store: services.store});
  }
  return {Root: crashReporter.wrapRoot(BaseProvider), services};
}
