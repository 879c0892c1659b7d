import type {ThunkAction, ThunkDispatch, UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import type {ChatCredentials} from '#/chat/connection/WebSocketAutoReconnect';
import type {HostEmission} from './hostEvents';
import type {BulkSubscription} from './rooms/types';

/** The part of the chat connection that thunks can use. */
export interface ChatConnectionApi {
  /** The full XMPP address of this device. */
  readonly jid: string | null | undefined;
  readonly fetchPreview: boolean;
  readonly disableSubscribeToHubs: boolean;
  /** Sends a stanza. While the connection is down, the stanza waits in a queue. */
  enqueue(kind: 'send' | 'sendIQ', stanzas: [string]): void;
  /** Removes a message from the queue, so that it isn't sent when the connection is back. */
  cancelQueuedMessage(messageId: string): void;
  connect(login: ChatCredentials): void;
  disconnect(): void;
  forceRetry(): void;
  ensureRetryState(): void;
  subscribeToGroupChannels(subscription: BulkSubscription & {currentUserId: string}): void;
}

/** The extra argument that the store passes to all thunks. */
export interface ChatServices<Connection = ChatConnectionApi> {
  hostApi: {emit: (emission: HostEmission) => void};
  chatConnection: Connection;
}

export type ChatThunk<T = void> = ThunkAction<T, RootState, ChatServices, UnknownAction>;
export type ChatDispatch = ThunkDispatch<RootState, ChatServices, UnknownAction>;

export interface ChatContext extends ChatServices {
  dispatch: ChatDispatch;
  getState: () => RootState;
}
