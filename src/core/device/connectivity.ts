import type {UnknownAction} from '@reduxjs/toolkit';
import {buffers, eventChannel} from 'redux-saga';
import type {RootState} from '#/app/rootReducer';
import {createPayloadedAction} from '#/core/store/createReducer';
import {putFromChannel} from '#/core/workers/putFromChannel';
import {connectivity} from '#/platform/connectivity';

export const ONLINE = 'ONLINE';
export const OFFLINE = 'OFFLINE';

export const onlineAction = createPayloadedAction(ONLINE);
export const offlineAction = createPayloadedAction(OFFLINE);

/** Whether the device is online. */
export function internetConnection(
  isOnline: boolean = connectivity.isInitiallyOnline,
  action: UnknownAction,
): boolean {
  if (action.type === ONLINE) return true;
  return action.type === OFFLINE ? false : isOnline;
}

export const selectIsOnline = (state: RootState): boolean => state.internetConnection;

/**
 * Emits an action whenever the device goes online or offline. While this is unknown, the device
 * counts as offline.
 */
export function watchConnection() {
  return eventChannel<UnknownAction>(
    emit =>
      connectivity.onChange(isConnected => emit(isConnected ? onlineAction() : offlineAction())),
    buffers.sliding(1),
  );
}

/** Dispatches an action whenever the device goes online or offline. */
export function* internetConnectionSaga(): Generator {
  yield* putFromChannel(watchConnection());
}
