import {ZELVAN_GREEN, ZELVAN_RED} from '#/core/log/colors';
import type {Message} from '#/l10n/sharedMessages';
import {type ChatConnectionState, CONNECTED_STATES} from './chatConnection';

/** Shown in English to everybody: no catalog has them. */
const connectionMessages = {
  backOnline: {id: 'app.connectionWarning.onlineAndConnected', defaultMessage: 'Chat connected'},
  verifyingConnection: {
    id: 'app.connectionWarning.onlineAndInLimbo',
    defaultMessage: 'Verifying connection to server...',
  },
  chatIsReconnecting: {
    id: 'app.connectionWarning.onlineAndNotConnected',
    defaultMessage: 'Chat is reconnecting...',
  },
  noInternetRetryingIn: {
    id: 'app.connectionWarning.offline',
    defaultMessage:
      'No internet connection, reconnecting in {secondsCount, plural, one { {secondsCount} second } other { {secondsCount} seconds } }...',
  },
  tryingToReconnect: {
    id: 'app.connectionWarning.trying',
    defaultMessage: 'Trying to reconnect...',
  },
} satisfies Record<string, Message>;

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
    if (CONNECTED_STATES.includes(chatState)) return connectionMessages.backOnline;
    return chatState === 'LIMBO'
      ? connectionMessages.verifyingConnection
      : connectionMessages.chatIsReconnecting;
  }
  return secondsCount > 0
    ? connectionMessages.noInternetRetryingIn
    : connectionMessages.tryingToReconnect;
}
