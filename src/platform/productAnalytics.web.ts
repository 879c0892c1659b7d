import type {Properties} from './productAnalytics';
import {recordForTests} from './recorder.web';

let isStarted = false;
let distinctId: string | undefined;

function send(what: string, data: unknown): void {
  if (isStarted) recordForTests('product-analytics', {[what]: data});
}

export const productAnalytics = {
  start(_token: string): void {
    isStarted = true;
  },
  identify(userId: string): void {
    distinctId = userId;
    send('identify', userId);
  },
  setProfile: (properties: Properties): void => send('profile', properties),
  register: (properties: Properties): void => send('register', properties),
  track: (event: string, properties: Properties): void => send('track', {event, properties}),
  addPushToken: (token: string): void => send('addPushToken', token),
  removePushToken: (token: string): void => send('removePushToken', token),
  reset: (): void => send('reset', null),
  distinctId: async (): Promise<string | undefined> => distinctId,
};
