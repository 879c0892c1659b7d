import type Braze from '@braze/react-native-sdk';
// On iOS the SDK opens the page of a tapped push as soon as it is up: somebody has to listen by then.
import './links';
import type {Properties} from './productAnalytics';

export interface MessagingProject {
  apiKey: string;
  endpoint: string;
}

let sdk: typeof Braze | undefined;

/** Messages to players, in the app and as pushes. Before the start, or without one, it's off. */
export const customerMessaging = {
  start({apiKey, endpoint}: MessagingProject): void {
    try {
      // The package throws as it loads where the build lacks its native part.
      sdk = require('@braze/react-native-sdk').default as typeof Braze;
      sdk.initialize(apiKey, endpoint);
      // The SDK shows messages by itself, and reports what players do with them.
      sdk.subscribeToInAppMessage(true);
    } catch {
      sdk = undefined;
    }
  },
  identify(userId: string): void {
    if (userId) sdk?.changeUser(userId);
  },
  logEvent(name: string, properties?: Properties): void {
    if (name) sdk?.logCustomEvent(name, {...properties});
  },
  /** The player wants pushes, on the phone with this token. */
  registerForPushes(token: string): void {
    if (!token) return;
    sdk?.setPushNotificationSubscriptionType('optedin');
    sdk?.registerPushToken(token);
  },
  stopPushes(): void {
    sdk?.setPushNotificationSubscriptionType('unsubscribed');
  },
};
