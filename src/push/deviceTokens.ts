import type {UnknownAction} from '@reduxjs/toolkit';
import {buffers} from 'redux-saga';
import {
  actionChannel,
  call,
  cancel,
  delay,
  fork,
  put,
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
import {raceEffects, runEffect, select} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {waitForRetry} from '#/core/workers/retryOnFailure';
import {waitUntil} from '#/core/workers/waitUntil';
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
  const owner = yield* runEffect(call(push.getDeviceOwner));
  // If another player used this phone before, delete the old push token first. Otherwise the phone
  // would also keep receiving that player's notifications.
  if (owner && owner !== userId && !(yield call(push.unregisterDevice))) return false;
  let token: string;
  try {
    token = yield* runEffect(call(push.tryGetDeviceToken));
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
  const {type} = yield* runEffect(take([REGISTER_DEVICE_SUCCESS, REGISTER_DEVICE_FAILURE]));
  if (type === REGISTER_DEVICE_FAILURE) return false;
  yield call(push.setCachedDeviceToken, token);
  return true;
}

/** Removes this phone from the player's devices on the server. Returns false if that has failed. */
function* unregisterUserFromPushes(userId: string): Generator<unknown, boolean> {
  const token = yield* runEffect(call(push.getCachedDeviceToken));
  if (!token) return true;
  customerMessaging.stopPushes();
  yield put(removeDeviceRequest({userId, token, os}));
  const {type} = yield* runEffect(take([REMOVE_DEVICE_SUCCESS, REMOVE_DEVICE_FAILURE]));
  if (type === REMOVE_DEVICE_FAILURE) return false;
  yield call(push.removeCachedDeviceToken);
  return true;
}

/** Returns immediately, because this worker does nothing until the account has loaded. */
const getUserId = () => waitUntil(selectCurrentUserId, FETCH_CURRENT_SESSION_SUCCESS);

/** Registers or unregisters the phone, as the player has chosen. Returns whether that succeeded. */
function* syncRegistration(): Generator<unknown, boolean> {
  const userId = yield* getUserId();
  if (!(yield call(push.isOptedOut, userId))) return yield* registerUserForPushes(userId);
  const isRegistered =
    (yield call(push.getDeviceOwner)) === userId && (yield call(push.getCachedDeviceToken));
  if (isRegistered && (yield* unregisterUserFromPushes(userId))) return true;
  // Even if the server still has the registration, deleting the push token stops notifications.
  return yield* runEffect(call(push.unregisterDevice));
}

function* handleTrigger(trigger?: UnknownAction): Generator<unknown, boolean> {
  try {
    if (trigger?.type === TOGGLE_NOTIFICATIONS) {
      const isOptedOut = !trigger.payload;
      yield call(push.setOptedOut, yield* getUserId(), isOptedOut);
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
  while (!(yield call(push.isRegistrationMissing, yield* getUserId())));
}

/**
 * Registers or unregisters the phone whenever the player's choice changes, and retries until that
 * succeeds. Handles one change at a time, because the server could process parallel requests in the
 * wrong order.
 */
function* keepRegistrationInSync(): Generator {
  const triggers = yield* runEffect(
    actionChannel([FETCH_CURRENT_SESSION_SUCCESS, TOGGLE_NOTIFICATIONS], buffers.expanding()),
  );
  try {
    let trigger: UnknownAction | undefined = yield* runEffect(take(triggers));
    let failures = 0;
    while (true) {
      const isInSync = yield* handleTrigger(trigger);
      yield put(notificationsToggled(trigger?.type === TOGGLE_NOTIFICATIONS));
      failures = isInSync ? 0 : failures + 1;
      const next: {trigger?: UnknownAction} = yield* raceEffects({
        trigger: take(triggers),
        isRetryDue: isInSync ? call(waitUntilAllowed) : waitForRetry(failures),
      });
      trigger = next.trigger;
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
  const userId = yield* select(selectCurrentUserId);
  if (userId && !(yield call(unregisterUserFromPushes, userId))) {
    logger.error('failed to remove device token on log out');
  }
}

/** Completes the sign-out even if removing the device from the server fails or takes too long. */
function* signOut(): Generator {
  const {isOver} = yield* raceEffects({
    isRemoved: call(isolateErrors(removeOnSignOut)),
    isLate: delay(SIGN_OUT_TIMEOUT_MS),
    isOver: take(UNAUTH),
  });
  if (!isOver) yield put(unauth());
}

/** Stops the previous player's push notifications, and dismisses those that are still visible. */
function* clearPushesAfterSignOut(): Generator {
  while (true) {
    const isUnregistered = yield* runEffect(call(push.unregisterDevice));
    yield call(pushNotifications.dismissAll);
    if (isUnregistered) return;
    // Android can only delete the push token while the phone is online.
    yield take(ONLINE);
    if (yield* select(selectIsLoggedIn)) return;
  }
}

export function* watchDeviceTokens(): Generator {
  yield takeLeading(LOGOUT, signOut);
  yield takeLatest(UNAUTH, isolateErrors(clearPushesAfterSignOut));
  while (true) {
    const syncTask = yield* runEffect(fork(keepRegistrationInSync));
    yield take(UNAUTH);
    yield cancel(syncTask);
  }
}
