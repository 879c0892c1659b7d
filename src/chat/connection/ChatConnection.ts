import type {Saga, Task} from 'redux-saga';
import {selectAccessToken, selectIsLoggedIn} from '#/auth/tokens/selectors';
import {replaceRefusedToken, waitForValidToken} from '#/auth/tokenWorkers';
import {jidConstructor} from '#/chat/state/addressing/jids';
import {
  connected,
  connecting,
  disconnected,
  limbo,
  scheduledReconnect,
} from '#/chat/state/connectionState';
import {getCounters} from '#/chat/state/counters/thunks';
import {NamespaceType} from '#/chat/state/namespaces';
import {subscribeToGroupChatsSuccess} from '#/chat/state/rooms/actions';
import {sendPresence} from '#/chat/state/rooms/stanzas';
import type {BulkSubscription} from '#/chat/state/rooms/types';
import type {ChatConnectionApi, ChatContext} from '#/chat/state/services';
import {selectChatPresences} from '#/chat/state/vCards/selectors';
import {stanza} from '#/chat/state/xmlTemplate';
import logger from '#/core/log/logger';
import {PresenceBuffers} from './presenceBuffers';
import {restoreAfterReconnect, startAfterFirstConnect} from './recovery';
import {selectChannelId, selectIsPresence, selectIsSubscribeSuccess} from './stanzas/presences';
import {isBufferedPresence, matchMessageToAction, parseMessage} from './stanzas/rootConvertor';
import {type ChatCredentials, WebSocketAutoReconnect} from './WebSocketAutoReconnect';
import type {Stanza} from './xml';

interface Store extends Pick<ChatContext, 'dispatch' | 'getState'> {
  runSaga<S extends Saga>(worker: S, ...args: Parameters<S>): Task;
}

interface ChatConnectionOptions {
  /**
   * Whether the request for the unread counts also asks for a preview of each channel's last
   * message.
   */
  fetchPreview?: boolean;
  /**
   * If true, each room is joined when it is needed. Otherwise, all rooms are joined at the start.
   */
  disableSubscribeToHubs?: boolean;
}

/**
 * Requests "carbon copies", which are copies of the messages from and to the player's other
 * devices.
 */
export const enableCarbon = ({enqueue}: ChatConnectionApi): void =>
  enqueue('sendIQ', [
    stanza`
      <iq xmlns='${NamespaceType.Client}' type='set' id='${NamespaceType.EnableCarbon}'>
        <enable xmlns='${NamespaceType.EnableCarbon}'/>
      </iq>`,
  ]);

/** The app's connection to the chat server. Dispatches an action for each received stanza. */
export class ChatConnection extends WebSocketAutoReconnect implements ChatConnectionApi {
  readonly fetchPreview: boolean;
  readonly disableSubscribeToHubs: boolean;
  private store?: Store;
  private presenceBuffers?: PresenceBuffers;
  /**
   * Only defined while several rooms are being joined at once. The keys are the ids of these rooms.
   * A value is true if the room has confirmed the join.
   */
  private channelSubscriptions?: Map<string, boolean>;

  constructor({fetchPreview = false, disableSubscribeToHubs = false}: ChatConnectionOptions = {}) {
    super();
    this.fetchPreview = fetchPreview;
    this.disableSubscribeToHubs = disableSubscribeToHubs;
  }

  /** Called after the constructor, because creating the store requires this connection. */
  setStore(store: Store): void {
    this.store = store;
    this.presenceBuffers = new PresenceBuffers(store);
  }

  override connect(credentials: ChatCredentials): void {
    super.connect(credentials);
    this.store?.dispatch(connecting());
  }

  readonly enqueue: ChatConnectionApi['enqueue'] = (_kind, stanzas) => {
    if (!Array.isArray(stanzas) || stanzas.length !== 1) {
      throw new Error('ChatConnection.enqueue args should be an array of 1 element');
    }
    // Discard stanzas from screens that close after a sign-out. Otherwise, these stanzas would be
    // queued and sent in the name of the next player.
    if (this.store && !selectIsLoggedIn(this.store.getState())) return;
    this._send(stanzas[0]);
  };

  /** Removes a deleted message from the queue, so that it isn't sent after a reconnect. */
  cancelQueuedMessage(messageId: string): void {
    this.outbox.removeMessage(messageId);
  }

  subscribeToGroupChannels({
    channels,
    topic,
    currentUserId,
  }: BulkSubscription & {currentUserId: string}): void {
    if (this.channelSubscriptions || channels.length === 0) return;
    this.channelSubscriptions = new Map(channels.map(({channelId}) => [channelId, false]));
    for (const room of channels) {
      const to = jidConstructor({...room, resource: currentUserId});
      sendPresence(this, {...topic, from: this.jid, to});
    }
  }

  protected async getToken({accessToken}: ChatCredentials, refusedToken?: string): Promise<string> {
    const {store} = this;
    if (!store) return accessToken;
    const renewalTask = refusedToken
      ? store.runSaga(replaceRefusedToken, refusedToken)
      : store.runSaga(waitForValidToken);
    await renewalTask.toPromise();
    return selectAccessToken(store.getState()) ?? accessToken;
  }

  protected onConnect(): void {
    const {dispatch, getState} = this.requireStore('onConnect');
    // Enable carbon copies before requesting history. Otherwise, messages that the player's other
    // devices send in between would be missing.
    enableCarbon(this);
    if (!this.isReconnect()) {
      dispatch(startAfterFirstConnect());
      return;
    }
    const onlineUsers = selectChatPresences(getState());
    dispatch(restoreAfterReconnect());
    this.presenceBuffers?.keepOnlineUntilFirstBatch(onlineUsers);
  }

  /**
   * Refetches the unread counts only after the queued read markers were sent. Otherwise chats that
   * the player read while offline would become unread again.
   */
  protected onOutboxSent(): void {
    if (this.isReconnect()) this.store?.dispatch(getCounters({isBackground: true}));
  }

  protected onDisconnect(): void {
    this.presenceBuffers?.clear();
    this.channelSubscriptions = undefined;
    this.store?.dispatch(disconnected());
  }

  protected onScheduleReconnect(nextRetry: number): void {
    this.store?.dispatch(scheduledReconnect({nextRetry}));
  }

  protected onLimbo(isDoubtful: boolean): void {
    this.store?.dispatch(isDoubtful ? limbo() : connected());
  }

  /** Logs errors instead of throwing them, so that an invalid frame doesn't affect later ones. */
  onMessage(frame: {data: string}): void {
    const store = this.requireStore('onMessage');
    try {
      const receivedStanza = parseMessage(frame);
      if (!receivedStanza || this.handleBulkJoinResponse(receivedStanza, store)) return;
      const actionOrPresence = matchMessageToAction(receivedStanza, store.getState);
      if (isBufferedPresence(actionOrPresence)) this.presenceBuffers?.add(actionOrPresence);
      else if (actionOrPresence) store.dispatch(actionOrPresence);
    } catch (error) {
      logger.error(error);
    }
  }

  private handleBulkJoinResponse(receivedStanza: Stanza, store: Store): boolean {
    const isConfirmedByRoom = this.channelSubscriptions;
    if (!isConfirmedByRoom) return false;
    const isJoinResponse =
      selectIsPresence(receivedStanza) && selectIsSubscribeSuccess(receivedStanza, store);
    if (!isJoinResponse) return false;
    const channelId = selectChannelId(receivedStanza);
    const isPendingRoom = isConfirmedByRoom.get(channelId) === false;
    if (!isPendingRoom) return false;
    isConfirmedByRoom.set(channelId, true);
    const hasPendingRooms = [...isConfirmedByRoom.values()].includes(false);
    if (hasPendingRooms) return true;
    this.channelSubscriptions = undefined;
    const joinedRooms = [...isConfirmedByRoom.keys()].map(id => ({
      channelId: id,
      topics: 'SOME' as const,
    }));
    store.dispatch(subscribeToGroupChatsSuccess(joinedRooms));
    return true;
  }

  private requireStore(callerName: string): Store {
    if (!this.store) throw new Error(`ChatConnection.${callerName} - unexpected state, no store`);
    return this.store;
  }
}
