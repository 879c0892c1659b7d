import {createAction} from '@reduxjs/toolkit';
import {createReducer} from '#/core/store/createReducer';
import type {ChatConnectionState} from '#/navigation/connection/chatConnection';
import {dispatchAndEmit} from './hostEvents';
import type {ChatThunk} from './services';

export const CONNECTING = 'CONNECTING';
export const CONNECTED = 'CONNECTED';
export const DISCONNECTED = 'DISCONNECTED';
/**
 * The connection is back after a loss. Most slices reset, because events might have been missed.
 */
export const RECONNECTED = 'RECONNECTED';
/** The connection might be dead, because the server hasn't responded for a while. */
export const LIMBO = 'LIMBO';

const createStateAction = <T extends ChatConnectionState>(type: T) =>
  createAction(type, () => ({payload: {}}));

export const connectingAction = createStateAction(CONNECTING);
export const connectedAction = createStateAction(CONNECTED);
export const disconnectedAction = createStateAction(DISCONNECTED);
export const reconnectedAction = createStateAction(RECONNECTED);
export const limboAction = createStateAction(LIMBO);
export const scheduledReconnect = createAction<{nextRetry: number}>('SCHEDULED_RECONNECT');

// These thunks also notify the host application, which is an app that embeds the chat.
export const connecting = () => dispatchAndEmit(connectingAction(), 'SOCKET_CONNECTING');
export const connected = () => dispatchAndEmit(connectedAction(), 'SOCKET_CONNECTED');
export const disconnected = () => dispatchAndEmit(disconnectedAction(), 'SOCKET_DISCONNECTED');
export const reconnected = () => dispatchAndEmit(reconnectedAction(), 'SOCKET_RECONNECTED');
export const limbo = () => dispatchAndEmit(limboAction(), 'SOCKET_LIMBO');

export const forceRetry =
  (): ChatThunk =>
  (_dispatch, _getState, {chatConnection}) =>
    chatConnection.forceRetry();

export interface SocketConnection {
  currentState: ChatConnectionState;
  /** The time of the next connection attempt, in epoch milliseconds. */
  nextRetry: number | null;
}

const createStateReducer = (currentState: ChatConnectionState) => (state: SocketConnection) => ({
  ...state,
  currentState,
});

export const socketConnection = createReducer<SocketConnection>(
  {currentState: DISCONNECTED, nextRetry: null},
  {
    [CONNECTING]: createStateReducer(CONNECTING),
    [CONNECTED]: () => ({currentState: CONNECTED, nextRetry: null}),
    [DISCONNECTED]: createStateReducer(DISCONNECTED),
    [RECONNECTED]: createStateReducer(RECONNECTED),
    [LIMBO]: createStateReducer(LIMBO),
    [scheduledReconnect.type]: (state, {nextRetry}) => ({...state, nextRetry}),
  },
);
