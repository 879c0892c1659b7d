import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {createPayloadedAction} from '#/core/store/createReducer';
import {registerDevice, removeDevice} from './api';
import type {InternalNotification} from './notification';

export const NOTIFICATION_CLICKED = 'NOTIFICATION_CLICKED';
export const TOGGLE_NOTIFICATIONS = 'TOGGLE_NOTIFICATIONS';
export const NOTIFICATIONS_TOGGLED = 'NOTIFICATIONS_TOGGLED';
export const REGISTER_DEVICE_REQUEST = 'REGISTER_DEVICE_REQUEST';
export const REGISTER_DEVICE_SUCCESS = 'REGISTER_DEVICE_SUCCESS';
export const REGISTER_DEVICE_FAILURE = 'REGISTER_DEVICE_FAILURE';
export const REMOVE_DEVICE_REQUEST = 'REMOVE_DEVICE_REQUEST';
export const REMOVE_DEVICE_SUCCESS = 'REMOVE_DEVICE_SUCCESS';
export const REMOVE_DEVICE_FAILURE = 'REMOVE_DEVICE_FAILURE';

export const notificationClicked = (notification: InternalNotification) => ({
  type: NOTIFICATION_CLICKED,
  payload: {notification},
});

/** Asks for the phone's pushes to be switched on or off. */
export const toggleNotifications = createPayloadedAction<boolean>(TOGGLE_NOTIFICATIONS);
/**
 * An attempt at what the player wants has ended, in whatever way: the cached token tells whether they
 * are on. Says whether it was the answer to the switch, and no repeat.
 */
export const notificationsToggled = createPayloadedAction<boolean>(NOTIFICATIONS_TOGGLED);

export const {
  request: registerDeviceRequest,
  success: registerDeviceSuccess,
  failure: registerDeviceFailure,
} = createApiModule(
  REGISTER_DEVICE_REQUEST,
  REGISTER_DEVICE_SUCCESS,
  REGISTER_DEVICE_FAILURE,
  registerDevice,
  data => data?.payload,
);

export const {
  request: removeDeviceRequest,
  success: removeDeviceSuccess,
  failure: removeDeviceFailure,
} = createApiModule(
  REMOVE_DEVICE_REQUEST,
  REMOVE_DEVICE_SUCCESS,
  REMOVE_DEVICE_FAILURE,
  removeDevice,
  data => data?.payload,
);
