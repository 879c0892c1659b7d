import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction, createReducer} from '#/core/store/createReducer';

export const NotificationPermissions = {
  NotificationPermissionsAsked: 'NOTIFICATION_PERMISSIONS_ASKED',
} as const;

interface NotificationsPermissionState {
  /** The player has answered the screen that asks for notifications. */
  notificationPermissionsAsked: boolean;
}

export const notificationsPermission = createReducer<NotificationsPermissionState>(
  {notificationPermissionsAsked: false},
  {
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
