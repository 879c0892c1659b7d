import type {Action, PayloadAction} from '@reduxjs/toolkit';
import {buffers, type Channel, type Task} from 'redux-saga';
import {
  actionChannel,
  call,
  cancel,
  delay,
  fork,
  put,
  race,
  select,
  take,
  takeLatest,
  takeLeading,
} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {removeRefreshToken} from '#/auth/refreshToken';
import {FETCH_CURRENT_SESSION_SUCCESS} from '#/auth/session/actions';
import {LOGOUT, unauth} from '#/auth/tokens/actions';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {ONLINE} from '#/core/device/connectivity';
import logger from '#/core/log/logger';
import {UNAUTH} from '#/core/store/session';
import {isolateErrors} from '#/core/workers/errorHandling';
import {waitForRetry} from '#/core/workers/retryOnFailure';
import {customerMessaging} from '#/platform/customerMessaging';
import {device} from '#/platform/device';
import {pushNotifications} from '#/platform/pushNotifications';
import {
  notificationsToggled,
  REGISTER_DEVICE_FAILURE,
  REGISTER_DEVICE_SUCCESS,
  REMOVE_DEVICE_FAILURE,
  REMOVE_DEVICE_SUCCESS,
  registerDeviceRequest,
  removeDeviceRequest,
  TOGGLE_NOTIFICATIONS,
} from './actions';
import * as push from './pushService';

/** After this time, the sign-out continues even if the server hasn't removed the device yet. */
const SIGN_OUT_TIMEOUT_MS = 3000;

const {channelType, os} =
  device.platform === 'ios'
    ? {channelType: 'iosMobile', os: 'iostoken'}
    : {channelType: 'androidMobile', os: 'googletoken'};

/**
 * Registers this phone for the player's push notifications, unless that is already done. Returns
 * false if the registration should be retried.
 */
function* registerUserForPushes(userId: string): Generator<unknown, boolean> {
  const owner = (yield call(push.getDeviceOwner)) as string | null;
  // If another player used this phone before, delete the old push token first. Otherwise the phone
  // would also keep receiving that player's notifications.
  if (owner && owner !== userId && !(yield call(push.unregisterDevice))) return false;
  let token: string;
  try {
    token = (yield call(push.tryGetDeviceToken)) as string;
  } catch (error) {
    logger.info('Notification registration failed', error);
    // Only a denied permission is final. Retry after other errors, such as being offline.
    return error instanceof push.NotificationsDeniedError;
  }
  if (owner === userId && (yield call(push.getCachedDeviceToken)) === token) return true;
  yield call(push.setDeviceOwner, userId);
  // Another service sends marketing notifications, and needs the push token too.
  customerMessaging.registerForPushes(token);
  yield put(registerDeviceRequest({userId, token, channelType}));
  const {type} = (yield take([REGISTER_DEVICE_SUCCESS, REGISTER_DEVICE_FAILURE])) as Action;
  if (type === REGISTER_DEVICE_FAILURE) return false;
  yield call(push.setCachedDeviceToken, token);
  return true;
}

/** Removes this phone from the player's devices on the server. Returns false if that has failed. */
function* unregisterUserFromPushes(userId: string): Generator<unknown, boolean> {
  const token = (yield call(push.getCachedDeviceToken)) as string | null;
  if (!token) return true;
  customerMessaging.stopPushes();
  yield put(removeDeviceRequest({userId, token, os}));
  const {type} = (yield take([REMOVE_DEVICE_SUCCESS, REMOVE_DEVICE_FAILURE])) as Action;
  if (type === REMOVE_DEVICE_FAILURE) return false;
  yield call(push.removeCachedDeviceToken);
  return true;
}

const selectUserId = () => select(selectCurrentUserId);

/** Registers or unregisters the phone, as the player has chosen. Returns whether that succeeded. */
function* syncRegistration(): Generator<unknown, boolean> {
  const userId = (yield selectUserId()) as string;
  if (!(yield call(push.isOptedOut, userId))) return yield* registerUserForPushes(userId);
  const isRegistered =
    (yield call(push.getDeviceOwner)) === userId && (yield call(push.getCachedDeviceToken));
  if (isRegistered && (yield* unregisterUserFromPushes(userId))) return true;
  // Even if the server still has the registration, deleting the push token stops notifications.
  return (yield call(push.unregisterDevice)) as boolean;
}

function* handleTrigger(trigger?: Action): Generator<unknown, boolean> {
  try {
    if (trigger?.type === TOGGLE_NOTIFICATIONS) {
      const isOptedOut = !(trigger as PayloadAction<boolean>).payload;
      yield call(push.setOptedOut, (yield selectUserId()) as string, isOptedOut);
    }
    return yield* syncRegistration();
  } catch (error) {
    logger.error(error);
    return false;
  }
}

/** After a denial, waits until the player allows notifications in the phone's settings. */
function* waitUntilAllowed(): Generator {
  do yield take(APP_STATE_ACTIVE);
  while (!(yield call(push.isRegistrationMissing, (yield selectUserId()) as string)));
}

/**
 * Registers or unregisters the phone whenever the player's choice changes, and retries until that
 * succeeds. Handles one change at a time, because the server could process parallel requests in the
 * wrong order.
 */
function* keepRegistrationInSync(): Generator {
  const triggers = (yield actionChannel(
    [FETCH_CURRENT_SESSION_SUCCESS, TOGGLE_NOTIFICATIONS],
    buffers.expanding(),
  )) as Channel<Action>;
  try {
    let trigger = (yield take(triggers)) as Action | undefined;
    let failures = 0;
    while (true) {
      const isInSync = yield* handleTrigger(trigger);
      yield put(notificationsToggled(trigger?.type === TOGGLE_NOTIFICATIONS));
      failures = isInSync ? 0 : failures + 1;
      const nextEvent = (yield race({
        trigger: take(triggers),
        isRetryDue: isInSync ? call(waitUntilAllowed) : waitForRetry(failures),
      })) as {trigger?: Action};
      trigger = nextEvent.trigger;
    }
  } finally {
    triggers.close();
  }
}

/**
 * Deletes the refresh token and then removes this phone from the player's devices on the server. In
 * this order, the player stays signed out if the app is closed before the server responds.
 */
function* removeOnSignOut(): Generator {
  yield call(isolateErrors(removeRefreshToken));
  const userId = (yield selectUserId()) as string | undefined;
  if (userId && !(yield call(unregisterUserFromPushes, userId))) {
    logger.error('failed to remove device token on log out');
  }
}

/** Completes the sign-out even if removing the device from the server fails or takes too long. */
function* signOut(): Generator {
  const {isOver} = (yield race({
    isRemoved: call(isolateErrors(removeOnSignOut)),
    isLate: delay(SIGN_OUT_TIMEOUT_MS),
    isOver: take(UNAUTH),
  })) as {isOver?: Action};
  if (!isOver) yield put(unauth());
}

/** Stops the previous player's push notifications, and dismisses those that are still visible. */
function* clearPushesAfterSignOut(): Generator {
  while (true) {
    const isUnregistered = (yield call(push.unregisterDevice)) as boolean;
    yield call(pushNotifications.dismissAll);
    if (isUnregistered) return;
    // Android can only delete the push token while the phone is online.
    yield take(ONLINE);
    if (yield select(selectIsLoggedIn)) return;
  }
}

export function* watchDeviceTokens(): Generator {
  yield takeLeading(LOGOUT, signOut);
  yield takeLatest(UNAUTH, isolateErrors(clearPushesAfterSignOut));
  while (true) {
    const syncTask = (yield fork(keepRegistrationInSync)) as Task;
    yield take(UNAUTH);
    yield cancel(syncTask);
  }
}
