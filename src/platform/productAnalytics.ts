import {Mixpanel} from 'mixpanel-react-native';

let mixpanel: Mixpanel | undefined;

export const productAnalytics = {
  start(token: string): void {
    mixpanel = new Mixpanel(token, false);
    mixpanel.init().catch(() => undefined);
  },
  /** Events before the start, or without one, are dropped. */
  track: (event: string, properties: Record<string, unknown>): void =>
    mixpanel?.track(event, properties),
};
