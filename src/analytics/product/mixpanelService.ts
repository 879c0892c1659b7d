/*
 * Puts the app's Mixpanel calls on top of the platform's product analytics. `init` has to run
 * before the service is handed to `Mixpanel.setInstance`, which checks `getIsInit`.
 */
import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {device} from '#/platform/device';
import {type Properties, productAnalytics} from '#/platform/productAnalytics';

/**
 * Stays false without a token, which makes `Mixpanel.setInstance` reject.
 */
let isStarted = false;

/** Sends events and user profiles to Mixpanel, an external service for product analytics. */
export const mixpanelService = {
  /** Does nothing if the build has no Mixpanel project. */
  init(): void {
    const token = getSetting('__MIXPANEL_KEY__');
    if (!token) return;
    productAnalytics.start(token);
    isStarted = true;
  },
  getIsInit: (): boolean => isStarted,
  identify: productAnalytics.identify,
  peopleSet: productAnalytics.setProfile,
  register: productAnalytics.register,
  // The caller's properties come last and win, so the `app` that `handleTrack` passes replaces the
  // platform set here.
  track: (event: string, properties?: Properties): void =>
    productAnalytics.track(event, {
      app: device.platform,
      client_source: device.platform,
      ...properties,
    }),
  addPushDeviceToken: productAnalytics.addPushToken,
  removePushDeviceToken: productAnalytics.removePushToken,
  reset: productAnalytics.reset,
  getDistinctId: productAnalytics.getDistinctId,
  // `Mixpanel` forwards to this method, so it must exist even though it only logs a warning.
  setConfig: () => logger.warn('setConfig does not exist in native environment.'),
  alias: () => logger.warn('alias does not exist in native environment.'),
};
