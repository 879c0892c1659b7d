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

/** How long somebody who signs out waits for a server that doesn't answer. */
const SIGN_OUT_LIMIT_MS = 3000;

const {channelType, os} =
  device.platform === 'ios'
    ? {channelType: 'iosMobile', os: 'iostoken'}
    : {channelType: 'androidMobile', os: 'googletoken'};

/**
 * Has the server send this player's pushes to this phone, unless it does so already. Resolves with
 * whether that is settled.
 */
function* register(userId: string): Generator<unknown, boolean> {
  const owner = (yield call(push.getDeviceOwner)) as string | null;
  // Both would be heard for good.
  if (owner && owner !== userId && !(yield call(push.forgetDevice))) return false;
  let token: string;
  try {
    token = (yield call(push.tryGetDeviceToken)) as string;
  } catch (error) {
    logger.info('Notification registration failed', error);
    // Only the player's "no" is one: without a network there is no token either.
    return error instanceof push.NotificationsDenied;
  }
  if (owner === userId && (yield call(push.getCachedDeviceToken)) === token) return true;
  yield call(push.setDeviceOwner, userId);
  customerMessaging.registerForPushes(token);
  yield put(registerDeviceRequest({userId, token, channelType}));
  const {type} = (yield take([REGISTER_DEVICE_SUCCESS, REGISTER_DEVICE_FAILURE])) as Action;
  if (type === REGISTER_DEVICE_FAILURE) return false;
  yield call(push.setCachedDeviceToken, token);
  return true;
}

/** Has the server send no more pushes here. Resolves with false when it may go on all the same. */
function* remove(userId: string): Generator<unknown, boolean> {
  const token = (yield call(push.getCachedDeviceToken)) as string | null;
  if (!token) return true;
  customerMessaging.stopPushes();
  yield put(removeDeviceRequest({userId, token, os}));
  const {type} = (yield take([REMOVE_DEVICE_SUCCESS, REMOVE_DEVICE_FAILURE])) as Action;
  if (type === REMOVE_DEVICE_FAILURE) return false;
  yield call(push.removeCachedDeviceToken);
  return true;
}

const currentUserId = () => select(selectCurrentUserId);

/** Does what the player wants of this phone. Resolves with whether that is settled. */
function* settle(): Generator<unknown, boolean> {
  const userId = (yield currentUserId()) as string;
  if (!(yield call(push.isOptedOut, userId))) return yield* register(userId);
  const isRegistered =
    (yield call(push.getDeviceOwner)) === userId && (yield call(push.getCachedDeviceToken));
  if (isRegistered && (yield* remove(userId))) return true;
  return (yield call(push.forgetDevice)) as boolean;
}

function* follow(wish?: Action): Generator<unknown, boolean> {
  try {
    if (wish?.type === TOGGLE_NOTIFICATIONS) {
      const isOut = !(wish as PayloadAction<boolean>).payload;
      yield call(push.setOptedOut, (yield currentUserId()) as string, isOut);
    }
    return yield* settle();
  } catch (error) {
    logger.error(error);
    return false;
  }
}

/** Who has refused notifications may allow them later, in the phone's own settings. */
function* untilAllowed(): Generator {
  do yield take(APP_STATE_ACTIVE);
  while (!(yield call(push.isLackingPushes, (yield currentUserId()) as string)));
}

/**
 * Keeps the phone registered as the signed-in player wants it, however often that takes: without it
 * they hear of no match in the background. One thing after the other, since the server might take
 * them in another order.
 */
function* followPlayer(): Generator {
  const wishes = (yield actionChannel(
    [FETCH_CURRENT_SESSION_SUCCESS, TOGGLE_NOTIFICATIONS],
    buffers.expanding(),
  )) as Channel<Action>;
  try {
    let wish = (yield take(wishes)) as Action | undefined;
    for (let failures = 0; ; ) {
      const isSettled = yield* follow(wish);
      yield put(notificationsToggled(wish?.type === TOGGLE_NOTIFICATIONS));
      failures = isSettled ? 0 : failures + 1;
      ({wish} = (yield race({
        wish: take(wishes),
        isTime: isSettled ? call(untilAllowed) : waitForRetry(failures),
      })) as {wish?: Action});
    }
  } finally {
    wishes.close();
  }
}

/** The stored login goes first: the player may end the app while the server takes its time. */
function* removeOnSignOut(): Generator {
  yield call(isolateErrors(removeRefreshToken));
  const userId = (yield currentUserId()) as string | undefined;
  if (userId && !(yield call(remove, userId))) {
    logger.error('failed to remove device token on log out');
  }
}

/** Ends in one sign-out, whatever fails or hangs on the way. */
function* signOut(): Generator {
  const {isOver} = (yield race({
    isRemoved: call(isolateErrors(removeOnSignOut)),
    isLate: delay(SIGN_OUT_LIMIT_MS),
    isOver: take(UNAUTH),
  })) as {isOver?: Action};
  if (!isOver) yield put(unauth());
}

/** Nothing of the player who has left reaches the phone, or stays to be read on it. */
function* leaveNothing(): Generator {
  while (true) {
    const isForgotten = (yield call(push.forgetDevice)) as boolean;
    yield call(pushNotifications.dismissAll);
    if (isForgotten) return;
    // Android gives up a token only with a network.
    yield take(ONLINE);
    if (yield select(selectIsLoggedIn)) return;
  }
}

export function* watchDeviceTokens(): Generator {
  yield takeLeading(LOGOUT, signOut);
  yield takeLatest(UNAUTH, isolateErrors(leaveNothing));
  while (true) {
    const following = (yield fork(followPlayer)) as Task;
    yield take(UNAUTH);
    yield cancel(following);
  }
}
