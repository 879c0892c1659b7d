/*
 * Sends analytics calls in browsers to the test recorder, each as an object whose only key is the
 * method, such as `{identify: userId}`. Calls made before `start` are dropped, not queued.
 */
import type {Properties} from './productAnalytics';
import {recordForTests} from './recorder.web';

let isStarted = false;
let distinctId: string | undefined;

function recordCall(method: string, data: unknown): void {
  if (isStarted) recordForTests('product-analytics', {[method]: data});
}

export const productAnalytics = {
  start(_token: string): void {
    isStarted = true;
  },
  // The ID is stored even before `start`, so `getDistinctId` can return an ID that was never
  // recorded.
  identify(userId: string): void {
    distinctId = userId;
    recordCall('identify', userId);
  },
  setProfile: (properties: Properties): void => recordCall('profile', properties),
  register: (properties: Properties): void => recordCall('register', properties),
  track: (event: string, properties: Properties): void => recordCall('track', {event, properties}),
  addPushToken: (token: string): void => recordCall('addPushToken', token),
  removePushToken: (token: string): void => recordCall('removePushToken', token),
  reset: (): void => recordCall('reset', null),
  getDistinctId: async (): Promise<string | undefined> => distinctId,
};
