import type {Saga, Task} from 'redux-saga';
import {selectAccessToken, selectIsLoggedIn} from '#/auth/tokens/selectors';
import {awaitFreshToken, replaceRefusedToken} from '#/auth/tokenWorkers';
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
import type {ChatContext, ChatLink} from '#/chat/state/services';
import {selectChatPresences} from '#/chat/state/vCards/selectors';
import {stanza} from '#/chat/state/xmlTemplate';
import logger from '#/core/log/logger';
import {PresenceBuffers} from './presenceBuffers';
import {begin, recover} from './recovery';
import {selectChannelId, selectIsPresence, selectIsSubscribeSuccess} from './stanzas/presences';
import {isGathered, matchMessageToAction, parseMessage} from './stanzas/rootConvertor';
import {type Login, WebSocketAutoReconnect} from './WebSocketAutoReconnect';
import type {Stanza} from './xml';

interface Store extends Pick<ChatContext, 'dispatch' | 'getState'> {
  runSaga<S extends Saga>(worker: S, ...args: Parameters<S>): Task;
}

interface Options {
  /** The counters come with the beginning of each channel's last message. */
  fetchPreview?: boolean;
  /** Rooms are joined when they are opened, not all at the start. */
  disableSubscribeToHubs?: boolean;
}

/** The server then copies to this device what the player's others send. */
export const enableCarbon = ({enqueue}: ChatLink): void =>
  enqueue('sendIQ', [
    stanza`
      <iq xmlns='${NamespaceType.Client}' type='set' id='${NamespaceType.EnableCarbon}'>
        <enable xmlns='${NamespaceType.EnableCarbon}'/>
      </iq>`,
  ]);

/** The app's one connection to the chat: sends the stanzas of commands, and dispatches what comes. */
export class ChatConnection extends WebSocketAutoReconnect implements ChatLink {
  readonly fetchPreview: boolean;
  readonly disableSubscribeToHubs: boolean;
  private store?: Store;
  private presences?: PresenceBuffers;
  /** While all rooms are being joined at once: which of them have answered. */
  private channelSubscriptions?: Map<string, boolean>;

  constructor({fetchPreview = false, disableSubscribeToHubs = false}: Options = {}) {
    super();
    this.fetchPreview = fetchPreview;
    this.disableSubscribeToHubs = disableSubscribeToHubs;
  }

  /** The store is made after the connection, which its commands are given. */
  setStore(store: Store): void {
    this.store = store;
    this.presences = new PresenceBuffers(store);
  }

  override connect(login: Login): void {
    super.connect(login);
    this.store?.dispatch(connecting());
  }

  readonly enqueue: ChatLink['enqueue'] = (_kind, stanzas) => {
    if (!Array.isArray(stanzas) || stanzas.length !== 1) {
      throw new Error('ChatConnection.enqueue args should be an array of 1 element');
    }
    // A view that closes after its player's sign-out would speak for whoever signs in next.
    if (this.store && !selectIsLoggedIn(this.store.getState())) return;
    this._send(stanzas[0]);
  };

  /** A message that the player has thrown away must not go out when the stream is back. */
  withdraw(messageId: string): void {
    this.outbox.withdraw(messageId);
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

  protected async getToken({accessToken}: Login, refused?: string): Promise<string> {
    const {store} = this;
    if (!store) return accessToken;
    const renewal = refused
      ? store.runSaga(replaceRefusedToken, refused)
      : store.runSaga(awaitFreshToken);
    await renewal.toPromise();
    return selectAccessToken(store.getState()) ?? accessToken;
  }

  protected onConnect(): void {
    const {dispatch, getState} = this.requireStore('onConnect');
    // Before any history is asked for: what another device sends in between would be in neither.
    enableCarbon(this);
    if (!this.isReconnect()) {
      dispatch(begin());
      return;
    }
    const online = selectChatPresences(getState());
    dispatch(recover());
    this.presences?.keepOnline(online);
  }

  /** Counted any earlier, a chat that was read during the gap would come back as unread. */
  protected onCaughtUp(): void {
    if (this.isReconnect()) this.store?.dispatch(getCounters({isQuiet: true}));
  }

  protected onDisconnect(): void {
    this.presences?.clear();
    this.channelSubscriptions = undefined;
    this.store?.dispatch(disconnected());
  }

  protected onScheduleReconnect(nextRetry: number): void {
    this.store?.dispatch(scheduledReconnect({nextRetry}));
  }

  protected onLimbo(isInDoubt: boolean): void {
    this.store?.dispatch(isInDoubt ? limbo() : connected());
  }

  /** Whatever goes wrong with one frame, the next one is handled. */
  onMessage(frame: {data: string}): void {
    const store = this.requireStore('onMessage');
    try {
      const received = parseMessage(frame);
      if (!received || this.confirmsBulkJoin(received, store)) return;
      const result = matchMessageToAction(received, store.getState);
      if (isGathered(result)) this.presences?.add(result);
      else if (result) store.dispatch(result);
    } catch (error) {
      logger.error(error);
    }
  }

  private confirmsBulkJoin(received: Stanza, store: Store): boolean {
    const rooms = this.channelSubscriptions;
    if (!rooms || !selectIsPresence(received) || !selectIsSubscribeSuccess(received, store)) {
      return false;
    }
    const channelId = selectChannelId(received);
    if (rooms.get(channelId) !== false) return false;
    rooms.set(channelId, true);
    if ([...rooms.values()].includes(false)) return true;
    this.channelSubscriptions = undefined;
    const joined = [...rooms.keys()].map(id => ({channelId: id, topics: 'SOME' as const}));
    store.dispatch(subscribeToGroupChatsSuccess(joined));
    return true;
  }

  private requireStore(hook: string): Store {
    if (!this.store) throw new Error(`ChatConnection.${hook} - unexpected state, no store`);
    return this.store;
  }
}
