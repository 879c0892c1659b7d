import {Mixpanel} from 'mixpanel-react-native';
import {Platform} from 'react-native';

export type Properties = Readonly<Record<string, unknown>>;

const DEVICES = Platform.OS === 'ios' ? '$ios_devices' : '$android_devices';

let mixpanel: Mixpanel | undefined;

/** Before the start, or without one, nothing is kept or sent. The SDK throws at empty texts. */
export const productAnalytics = {
  start(token: string): void {
    mixpanel = new Mixpanel(token, false);
    mixpanel.init().catch(() => undefined);
  },
  /** From now on events are this user's. */
  identify(userId: string): void {
    if (userId) mixpanel?.identify(userId).catch(() => undefined);
  },
  /** What is known of the user. */
  setProfile(properties: Properties): void {
    mixpanel?.getPeople().set(properties);
  },
  /** What goes with every event. */
  register(properties: Properties): void {
    mixpanel?.registerSuperProperties(properties);
  },
  track(event: string, properties: Properties): void {
    if (event) mixpanel?.track(event, properties);
  },
  addPushToken(token: string): void {
    if (token) mixpanel?.getPeople().union(DEVICES, [token]);
  },
  removePushToken(token: string): void {
    if (token) mixpanel?.getPeople().remove(DEVICES, token);
  },
  reset(): void {
    mixpanel?.reset();
  },
  getDistinctId: async (): Promise<string | undefined> => mixpanel?.getDistinctId(),
};
