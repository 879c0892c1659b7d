import type {MessagingProject} from './customerMessaging';
import type {Properties} from './productAnalytics';
import {recordForTests} from './recorder.web';

let isStarted = false;

function send(what: string, data: unknown): void {
  if (isStarted) recordForTests('customer-messaging', {[what]: data});
}

export const customerMessaging = {
  start(_project: MessagingProject): void {
    isStarted = true;
  },
  identify: (userId: string): void => send('identify', userId),
  logEvent: (name: string, properties?: Properties): void => send('event', {name, properties}),
  registerForPushes: (token: string): void => send('registerForPushes', token),
  stopPushes: (): void => send('stopPushes', null),
};
