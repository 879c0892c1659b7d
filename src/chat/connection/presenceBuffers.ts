import {batchPresenceUpdate} from '#/chat/state/rooms/actions';
import {rawGroupChatPresenceToPresencePayload} from '#/chat/state/rooms/presences';
import {selectIsMember} from '#/chat/state/rooms/selectors';
import type {RankedPresence} from '#/chat/state/rooms/types';
import type {ChatContext} from '#/chat/state/services';
import {RESPONSE_TIMEOUT_MS} from '#/chat/state/timers';
import {presences} from '#/chat/state/vCards/thunks';
import {getJidNode} from './stanzas/conversion';
import {type BufferedPresence, parseGroupChatPresence} from './stanzas/presences';

const USERS_BATCH_DELAY_MS = 2000;
const ROOMS_BATCH_INTERVAL_MS = 5000;

type Timer = ReturnType<typeof setTimeout>;

interface Occupant {
  /** Whether the user was online before the first presence of this batch. */
  wasOnline: boolean;
  isOnline: boolean;
  presence: RankedPresence;
}

/**
 * Collects presences, which report that users go online or offline, and dispatches them in batches.
 * Otherwise, a busy room would cause hundreds of store updates.
 */
export class PresenceBuffers {
  private readonly isOnlineByUser = new Map<string, boolean>();
  private readonly occupants = new Map<string, Occupant>();
  private usersTimer?: Timer;
  /** Marks friends as offline if no presence arrives after a reconnect. */
  private firstBatchTimeout?: Timer;
  /** Delays the next batch of room presences. While undefined, presences are dispatched at once. */
  private roomsTimer?: Timer;

  constructor(private readonly store: Pick<ChatContext, 'dispatch' | 'getState'>) {}

  add({type, stanza}: BufferedPresence): void {
    this.usersTimer ??= setTimeout(() => this.flushUsers(), USERS_BATCH_DELAY_MS);
    if (type === 'CHAT_CONNECTED' || type === 'CHAT_DISCONNECTED') {
      this.isOnlineByUser.set(getJidNode(stanza.asJson._from), type === 'CHAT_CONNECTED');
      return;
    }
    const {getState} = this.store;
    const roomPresence = parseGroupChatPresence(stanza, {getState});
    const presence = rawGroupChatPresenceToPresencePayload(roomPresence, getState);
    const isOnline = type === 'GROUP_CHAT_PRESENCE_CONNECTED';
    const wasOnline = this.occupants.get(presence.result)?.wasOnline ?? !isOnline;
    this.occupants.set(presence.result, {wasOnline, isOnline, presence});
    if (!this.roomsTimer) this.flushRooms();
  }

  /**
   * Keeps showing friends as online after a reconnect until the first batch of presences arrives.
   * Friends who aren't in this batch are then marked as offline, because the server only reports
   * who is online. If no presence arrives at all, a timeout ends the wait.
   */
  keepOnlineUntilFirstBatch(onlineUsers: Record<string, true>): void {
    this.store.dispatch(presences(onlineUsers));
    for (const userId of Object.keys(onlineUsers)) this.isOnlineByUser.set(userId, false);
    this.firstBatchTimeout = setTimeout(() => this.flushUsers(), RESPONSE_TIMEOUT_MS);
  }

  flushUsers(): void {
    const batch = Object.fromEntries(this.isOnlineByUser);
    clearTimeout(this.usersTimer);
    clearTimeout(this.firstBatchTimeout);
    this.usersTimer = undefined;
    this.isOnlineByUser.clear();
    this.store.dispatch(presences(batch));
  }

  /** Discards pending presences after a disconnection, because they might be outdated. */
  clear(): void {
    clearTimeout(this.usersTimer);
    clearTimeout(this.firstBatchTimeout);
    clearTimeout(this.roomsTimer);
    this.usersTimer = undefined;
    this.roomsTimer = undefined;
    this.isOnlineByUser.clear();
    this.occupants.clear();
  }

  private flushRooms(): void {
    this.roomsTimer = undefined;
    if (this.occupants.size === 0) return;
    this.roomsTimer = setTimeout(() => this.flushRooms(), ROOMS_BATCH_INTERVAL_MS);
    const state = this.store.getState();
    // Skip users who have left the room in the meantime. Otherwise, they would reappear in its
    // member list.
    const changedOccupants = [...this.occupants.values()].filter(
      ({wasOnline, isOnline, presence}) =>
        wasOnline !== isOnline && selectIsMember(state, {memberId: presence.result}),
    );
    this.occupants.clear();
    const getPresences = (shouldBeOnline: boolean) =>
      changedOccupants
        .filter(({isOnline}) => isOnline === shouldBeOnline)
        .map(({presence}) => presence);
    this.store.dispatch(
      batchPresenceUpdate({connected: getPresences(true), disconnected: getPresences(false)}),
    );
  }
}
