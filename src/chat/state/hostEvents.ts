import type {UnknownAction} from '@reduxjs/toolkit';
import type {ChatThunk} from './services';

/** The events that the chat sends to a host application, which is an app that embeds the chat. */
export type HostEmissionType =
  | 'CHANNEL_MARKED_AS_READ'
  | 'CHAT_PRESENCES'
  | 'DOWNLOAD_CLIENT_CLICKED'
  | 'FETCH_V_CARDS_SUCCESS'
  | 'GROUP_CHAT_PRESENCE_CONNECTED'
  | 'GROUP_CHAT_PRESENCE_DISCONNECTED'
  | 'INTERNET_OFFLINE'
  | 'INTERNET_ONLINE'
  | 'KICK_PLAYER'
  | 'MAXIMIZED'
  | 'MESSAGE_SENT'
  | 'MINIMIZED'
  | 'OPEN_FIND_FRIENDS_MODAL'
  | 'OPEN_GIFT_SUB_MODAL'
  | 'RECEIVE_AVAILABILITY'
  | 'RECEIVE_COUNTERS'
  | 'RECEIVE_MENTION'
  | 'RECEIVE_MESSAGE'
  | 'REQUEST_TO_SHOW_CHANNEL'
  | 'SOCKET_CONNECTED'
  | 'SOCKET_CONNECTING'
  | 'SOCKET_DISCONNECTED'
  | 'SOCKET_LIMBO'
  | 'SOCKET_RECONNECTED'
  | 'SUBSCRIBE_CLICKED'
  | 'THEME_UPDATED'
  | 'TRACK_EMBED'
  | 'USER_AUTHENTICATED'
  | 'USER_PROFILE_LINK_CLICKED';

export interface HostEmission {
  type: HostEmissionType;
  payload?: unknown;
}

/** Dispatches an action, and emits its payload to the host application. */
export const dispatchAndEmit =
  (action: UnknownAction, type: HostEmissionType): ChatThunk =>
  (dispatch, _getState, {hostApi}) => {
    dispatch(action);
    hostApi.emit({type, payload: action.payload});
  };
