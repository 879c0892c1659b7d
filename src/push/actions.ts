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

/** Turns push notifications on this phone on or off. */
export const toggleNotifications = createPayloadedAction<boolean>(TOGGLE_NOTIFICATIONS);
/**
 * Reports that an attempt to turn push notifications on or off has ended, even if it has failed.
 * The payload is true for the first attempt after `toggleNotifications`, and false for automatic
 * attempts.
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
