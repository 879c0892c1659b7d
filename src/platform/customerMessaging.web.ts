import type {MessagingProject} from './customerMessaging';
import type {Properties} from './productAnalytics';
import {recordForTests} from './recorder.web';

let isStarted = false;

function recordCall(method: string, data: unknown): void {
  if (isStarted) recordForTests('customer-messaging', {[method]: data});
}

export const customerMessaging = {
  start(_project: MessagingProject): void {
    isStarted = true;
  },
  identify: (userId: string): void => recordCall('identify', userId),
  logEvent: (name: string, properties?: Properties): void =>
    recordCall('event', {name, properties}),
  /** Does nothing, because browsers show no in-app messages. */
  hideMessage(): void {},
  registerForPushes: (token: string): void => recordCall('registerForPushes', token),
  stopPushes: (): void => recordCall('stopPushes', null),
};
