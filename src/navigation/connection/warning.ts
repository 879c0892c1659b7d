/*
 * Chooses the text and color of the connection banner from the device's and the chat's state.
 * Being offline outweighs the chat state, which may still say connected.
 */
import {ZELVAN_GREEN, ZELVAN_RED} from '#/core/log/colors';
import {type Message, sharedMessages} from '#/l10n/sharedMessages';
import {type ChatConnectionState, CONNECTED_STATES} from './chatConnection';

interface Connection {
  isOnline: boolean;
  socketConnectionStatus: ChatConnectionState;
}

export const isOnlineAndConnected = ({isOnline, socketConnectionStatus}: Connection): boolean =>
  isOnline && CONNECTED_STATES.includes(socketConnectionStatus);

export const getBgColor = (connection: Connection): string =>
  isOnlineAndConnected(connection) ? ZELVAN_GREEN : ZELVAN_RED;

export function getMessage(
  isOnline: boolean,
  chatState: ChatConnectionState,
  secondsCount: number,
): Message {
  if (isOnline) {
    if (CONNECTED_STATES.includes(chatState)) return sharedMessages.chatConnected;
    return chatState === 'LIMBO'
      ? sharedMessages.verifyingConnection
      : sharedMessages.chatIsReconnecting;
  }
  // At 0 there is no countdown to show, for example because the retry is due or no retry time is
  // known.
  return secondsCount > 0 ? sharedMessages.noInternetRetryingIn : sharedMessages.tryingToReconnect;
}
