import {Mixpanel} from 'mixpanel-react-native';
import {Platform} from 'react-native';

export type Properties = Readonly<Record<string, unknown>>;

/** The profile property that contains the push tokens of the user's phones. */
const PUSH_TOKENS = Platform.OS === 'ios' ? '$ios_devices' : '$android_devices';

let mixpanel: Mixpanel | undefined;

/**
 * Sends events to the analytics service. Does nothing until `start` is called. Ignores empty names,
 * IDs and tokens, because the SDK throws an error for them.
 */
export const productAnalytics = {
  start(token: string): void {
    mixpanel = new Mixpanel(token, false);
    mixpanel.init().catch(() => undefined);
  },
  /** Assigns all following events to this user. */
  identify(userId: string): void {
    if (userId) mixpanel?.identify(userId).catch(() => undefined);
  },
  setProfile(properties: Properties): void {
    mixpanel?.getPeople().set(properties);
  },
  /** Adds these properties to all following events. */
  register(properties: Properties): void {
    mixpanel?.registerSuperProperties(properties);
  },
  track(event: string, properties: Properties): void {
    if (event) mixpanel?.track(event, properties);
  },
  addPushToken(token: string): void {
    if (token) mixpanel?.getPeople().union(PUSH_TOKENS, [token]);
  },
  removePushToken(token: string): void {
    if (token) mixpanel?.getPeople().remove(PUSH_TOKENS, token);
  },
  reset(): void {
    mixpanel?.reset();
  },
  getDistinctId: async (): Promise<string | undefined> => mixpanel?.getDistinctId(),
};
