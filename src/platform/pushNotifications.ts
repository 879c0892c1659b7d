import * as Notifications from 'expo-notifications';
import {Platform} from 'react-native';

/** A notification as its sender wrote it. */
export interface PushedNotification {
  payload: Record<string, unknown>;
  /** Named here when the sender used the system's own field for it. */
  category?: string;
}

const CHANNEL = 'default';
let lastTappedId: string | undefined;

function parseNotification({
  content,
  trigger,
}: Notifications.NotificationRequest): PushedNotification {
  const {payload, remoteMessage} = (trigger ??
    {}) as Partial<Notifications.PushNotificationTrigger>;
  return {
    payload: payload ?? remoteMessage?.data ?? content.data ?? {},
    category: content.categoryIdentifier ?? undefined,
  };
}

const isAllowed = ({granted, ios}: Notifications.NotificationPermissionsStatus): boolean =>
  ios ? Boolean(ios.allowsAlert) : granted;

export const pushNotifications = {
  isAllowed: async (): Promise<boolean> => isAllowed(await Notifications.getPermissionsAsync()),
  /** Asks the player where the system still lets an app ask. Resolves with the answer. */
  async requestPermission(): Promise<boolean> {
    if (Platform.OS === 'android') {
      // Android shows no question before there is a channel that it could be about.
      const importance = Notifications.AndroidImportance.HIGH;
      await Notifications.setNotificationChannelAsync(CHANNEL, {name: 'ZELVAN', importance});
    }
    return isAllowed(await Notifications.requestPermissionsAsync());
  },
  /** The name under which the push service knows this phone. */
  getToken: async (): Promise<string> => (await Notifications.getDevicePushTokenAsync()).data,
  /** Nothing that is sent to the present token arrives any more. */
  unregister: (): Promise<void> => Notifications.unregisterForNotificationsAsync(),
  /** Takes down what the phone shows of this app. */
  dismissAll: (): Promise<void> => Notifications.dismissAllNotificationsAsync(),
  /** Takes the number off the app's icon. Android counts by itself what its tray holds. */
  async clearBadge(): Promise<void> {
    // There, this would empty the tray.
    if (Platform.OS === 'ios') await Notifications.setBadgeCountAsync(0);
  },
  /** Reports each notification that the player taps. One that nobody listened for is kept. */
  onTapped(listener: (notification: PushedNotification) => void): () => void {
    const handleResponse = (response: Notifications.NotificationResponse | null) => {
      if (!response) return;
      Notifications.clearLastNotificationResponse();
      const {request, date} = response.notification;
      // An iPhone gives all of one collapse id the same identifier.
      const notificationId = request.identifier && `${request.identifier} ${date}`;
      // One that starts the app may be reported in both ways.
      if (notificationId && notificationId === lastTappedId) return;
      lastTappedId = notificationId;
      listener(parseNotification(request));
    };
    const subscription = Notifications.addNotificationResponseReceivedListener(handleResponse);
    handleResponse(Notifications.getLastNotificationResponse());
    return () => subscription.remove();
  },
};
