import type {Action, PayloadAction} from '@reduxjs/toolkit';
import type {Channel, Task} from 'redux-saga';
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
import {ONLINE} from '#/core/device/connectivity';
import logger from '#/core/log/logger';
import {UNAUTH} from '#/core/store/session';
import {contain} from '#/core/workers/guard';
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

/** Has the server send this player's pushes to this phone, unless it does so already. */
function* register(userId: string): Generator {
  const owner = (yield call(push.getDeviceOwner)) as string | null;
  if (owner && owner !== userId) yield call(push.forgetDevice);
  let token: string;
  try {
    token = (yield call(push.tryGetDeviceToken)) as string;
  } catch (error) {
    // The player said no, or it is a phone that no push service knows.
    logger.info('Notification registration failed', error);
    return;
  }
  if (owner === userId && (yield call(push.getCachedDeviceToken)) === token) return;
  yield call(push.setDeviceOwner, userId);
  customerMessaging.registerForPushes(token);
  yield put(registerDeviceRequest({userId, token, channelType}));
  const {type} = (yield take([REGISTER_DEVICE_SUCCESS, REGISTER_DEVICE_FAILURE])) as Action;
  if (type === REGISTER_DEVICE_SUCCESS) yield call(push.setCachedDeviceToken, token);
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

function* keepRegistered(): Generator {
  const userId = (yield currentUserId()) as string;
  if (!(yield call(push.isOptedOut, userId))) yield call(register, userId);
}

function* toggle({payload: isWanted}: PayloadAction<boolean>): Generator {
  const userId = (yield currentUserId()) as string;
  yield call(push.setOptedOut, userId, !isWanted);
  if (isWanted) yield call(register, userId);
  else if (!(yield call(remove, userId))) yield call(push.forgetDevice);
}

/** Keeps the phone registered as the signed-in player wants it. */
function* followPlayer(): Generator {
  yield takeLatest(FETCH_CURRENT_SESSION_SUCCESS, contain(keepRegistered));
  // One change after the other: the server might take them in another order.
  const toggles = (yield actionChannel(TOGGLE_NOTIFICATIONS)) as Channel<Action>;
  try {
    while (true) {
      const asked = (yield take(toggles)) as PayloadAction<boolean>;
      yield call(contain(toggle), asked);
      yield put(notificationsToggled());
    }
  } finally {
    toggles.close();
  }
}

/** The stored login goes first: the player may end the app while the server takes its time. */
function* removeOnSignOut(): Generator {
  yield call(contain(removeRefreshToken));
  const userId = (yield currentUserId()) as string | undefined;
  if (userId && !(yield call(remove, userId))) {
    logger.error('failed to remove device token on log out');
  }
}

/** Ends in one sign-out, whatever fails or hangs on the way. */
function* signOut(): Generator {
  const {isOver} = (yield race({
    isRemoved: call(contain(removeOnSignOut)),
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
  yield takeLatest(UNAUTH, contain(leaveNothing));
  while (true) {
    const following = (yield fork(followPlayer)) as Task;
    yield take(UNAUTH);
    yield cancel(following);
  }
}
