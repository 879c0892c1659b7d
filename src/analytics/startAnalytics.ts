/*
 * Run at the start of the app to connect its analytics services. It doesn't wait for the
 * asynchronous parts, and their errors are ignored.
 */
import {getSetting} from '#/core/config/settings';
import {customerMessaging} from '#/platform/customerMessaging';
import {device} from '#/platform/device';
import {tabTracker} from '#/ui/tabs/tabTracker';
import {TabScreenViewEvent} from './events/screenViews';
import {Mixpanel} from './product/mixpanel';
import {mixpanelService} from './product/mixpanelService';
import {Analytics} from './tracker/Analytics';
import {startTracker} from './tracker/startTracker';

const noop = () => undefined;

/**
 * Starts product analytics, event tracking and customer messaging. A service stays off if the build
 * has no settings for it.
 */
export function startAnalytics(): void {
  // Must come before `setInstance`, which rejects a service that isn't initialised.
  mixpanelService.init();
  Mixpanel.setInstance(mixpanelService).catch(noop);
  Mixpanel.setAppType(device.osName.toLowerCase());

  startTracker().catch(noop);
  // Views can be reported at once, because `track` holds events back until the tracker is ready.
  tabTracker.track = view => Analytics.track(TabScreenViewEvent(view));

  // A platform of 'ios' selects `__BRAZE_IOS_API_KEY__`.
  const apiKey = getSetting(`__BRAZE_${device.platform.toUpperCase()}_API_KEY__`);
  const endpoint = getSetting('__BRAZE_ENDPOINT__');
  if (apiKey && endpoint) customerMessaging.start({apiKey, endpoint});
}
