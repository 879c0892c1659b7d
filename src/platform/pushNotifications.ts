import * as Notifications from 'expo-notifications';
import {Platform} from 'react-native';

/**
 * A received push notification. The format of `payload` depends on the sender, e.g. our platform or
 * a marketing service.
 */
export interface PushedNotification {
  payload: Record<string, unknown>;
  /**
   * The category from the standard field for categories. If the sender didn't use this field,
   * `payload` can contain the category.
   */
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
  /**
   * Asks the player to allow notifications if that is still possible. Returns whether they are
   * allowed.
   */
  async requestPermission(): Promise<boolean> {
    if (Platform.OS === 'android') {
      // Android only asks the player after the app has created a notification channel.
      const importance = Notifications.AndroidImportance.HIGH;
      await Notifications.setNotificationChannelAsync(CHANNEL, {name: 'ZELVAN', importance});
    }
    return isAllowed(await Notifications.requestPermissionsAsync());
  },
  /** Returns the push token, which identifies this phone to the push service. */
  getToken: async (): Promise<string> => (await Notifications.getDevicePushTokenAsync()).data,
  /** Invalidates the push token. Notifications for this token no longer arrive. */
  unregister: (): Promise<void> => Notifications.unregisterForNotificationsAsync(),
  /** Removes all notifications that the phone shows for this app. */
  dismissAll: (): Promise<void> => Notifications.dismissAllNotificationsAsync(),
  /** Removes the number from the app icon. Android manages that number itself. */
  async clearBadge(): Promise<void> {
    // On Android, this call would also remove all notifications that the phone shows.
    if (Platform.OS === 'ios') await Notifications.setBadgeCountAsync(0);
  },
  /**
   * Reports each notification that the player taps. If the player started the app by tapping a
   * notification, that notification is reported immediately.
   */
  onTapped(listener: (notification: PushedNotification) => void): () => void {
    const handleResponse = (response: Notifications.NotificationResponse | null) => {
      if (!response) return;
      Notifications.clearLastNotificationResponse();
      const {request, date} = response.notification;
      // On iOS, notifications with the same collapse ID share an identifier, so add the date.
      const notificationId = request.identifier && `${request.identifier} ${date}`;
      // A notification that starts the app can be reported twice, so skip the duplicate.
      if (notificationId && notificationId === lastTappedId) return;
      lastTappedId = notificationId;
      listener(parseNotification(request));
    };
    const subscription = Notifications.addNotificationResponseReceivedListener(handleResponse);
    handleResponse(Notifications.getLastNotificationResponse());
    return () => subscription.remove();
  },
};
