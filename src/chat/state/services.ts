import type {ThunkAction, ThunkDispatch, UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import type {ChatCredentials} from '#/chat/connection/WebSocketAutoReconnect';
import type {HostEmission} from './hostEvents';
import type {BulkSubscription} from './rooms/types';

/** What commands need of the chat's connection. */
export interface ChatConnectionApi {
  /** This device's full address. */
  readonly jid: string | null | undefined;
  readonly fetchPreview: boolean;
  readonly disableSubscribeToHubs: boolean;
  /** Sends the one stanza, or holds it until the stream is back. */
  enqueue(kind: 'send' | 'sendIQ', stanzas: [string]): void;
  /** Takes back a message that still waits for the stream. */
  cancelQueuedMessage(messageId: string): void;
  connect(login: ChatCredentials): void;
  disconnect(): void;
  forceRetry(): void;
  ensureRetryState(): void;
  subscribeToGroupChannels(subscription: BulkSubscription & {currentUserId: string}): void;
}

/** The extra argument of the store's deferred commands. */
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
