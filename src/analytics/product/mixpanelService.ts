import {setting} from '#/core/config/settings';
import {device} from '#/platform/device';
import {productAnalytics} from '#/platform/productAnalytics';

let isStarted = false;

/** Product events by name. Screens call `track` with a name of `EVENTS`. */
export const mixpanelService = {
  /** Does nothing in a build without a project. */
  init(): void {
    const token = setting('__MIXPANEL_KEY__');
    if (!token) return;
    productAnalytics.start(token);
    isStarted = true;
  },
  getIsInit: (): boolean => isStarted,
  track: (event: string, properties?: Record<string, unknown>): void =>
    productAnalytics.track(event, {
      app: device.platform,
      client_source: device.platform,
      ...properties,
    }),
};
