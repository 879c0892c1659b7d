/*
 * Remembers in the store that the player has responded to the request to allow notifications. The
 * flag starts as false and the only action handled here sets it to true, so this reducer never
 * resets it.
 */
import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction, createReducer} from '#/core/store/createReducer';

export const NotificationPermissions = {
  NotificationPermissionsAsked: 'NOTIFICATION_PERMISSIONS_ASKED',
} as const;

interface NotificationsPermissionState {
  /** Whether the player has responded to the screen that asks to allow notifications. */
  notificationPermissionsAsked: boolean;
}

export const notificationsPermission = createReducer<NotificationsPermissionState>(
  {notificationPermissionsAsked: false},
  {
    // Ignores the payload and the old state, so repeating the action changes nothing.
    [NotificationPermissions.NotificationPermissionsAsked]: () => ({
      notificationPermissionsAsked: true,
    }),
  },
);

export const setNotificationPermissionsAsked = createPayloadedAction(
  NotificationPermissions.NotificationPermissionsAsked,
);

export const selectNotificationPermissionsAsked = (state: RootState): boolean =>
  state.notificationsPermission.notificationPermissionsAsked;
