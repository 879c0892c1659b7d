import type Braze from '@braze/react-native-sdk';
import {Platform} from 'react-native';
// Load `links` before the SDK starts. On iOS, the SDK opens the link of a tapped notification as
// soon as the SDK starts. That link would be lost if `links` weren't listening yet.
import './links';
import type {Properties} from './productAnalytics';

export interface MessagingProject {
  apiKey: string;
  endpoint: string;
}

/**
 * Whether the SDK can hide its message. The SDK changes the message's view on a background thread,
 * which would crash the app on Android 7 (API levels 24 and 25).
 */
const canHideMessages = Platform.OS !== 'android' || Platform.Version >= 26;

let sdk: typeof Braze | undefined;

/** In-app messages and push notifications for marketing. Does nothing until `start` is called. */
export const customerMessaging = {
  start({apiKey, endpoint}: MessagingProject): void {
    try {
      // Load the package inside `try`, because loading throws if the build lacks the native module.
      sdk = require('@braze/react-native-sdk').default as typeof Braze;
      sdk.initialize(apiKey, endpoint);
      // `true` lets the SDK show messages itself and track how players respond to them.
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
  /** Closes the in-app message that the SDK is showing, if any. */
  hideMessage(): void {
    if (canHideMessages) sdk?.hideCurrentInAppMessage();
  },
  /** Subscribes the player to push notifications. `token` is the push token of this phone. */
  registerForPushes(token: string): void {
    if (!token) return;
    sdk?.setPushNotificationSubscriptionType('optedin');
    sdk?.registerPushToken(token);
  },
  stopPushes(): void {
    sdk?.setPushNotificationSubscriptionType('unsubscribed');
  },
};
