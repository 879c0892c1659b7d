import {isRecord} from '#/core/records';
import {createDomain, createEntitiesState, setResult} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {createPayloadedAction} from '#/core/store/createReducer';
import {userQueueSubscribed, userQueueUnsubscribed} from './events';
import {getUserQueues} from './requests';
import type {QueueCooldown, QueuePlayerEntry, UserQueueEntry} from './types';

/** An event that names one queue, but removes the user from all queues of the same hub. */
interface LeftQueue {
  entityId: string;
  queueId: string;
  /** Only set if the user has to wait before joining again. */
  cooldown?: QueueCooldown['cooldown'];
}

type QueueChange = {joined: QueuePlayerEntry} | {left: LeftQueue};

export interface UserQueuesState extends EntitiesState<UserQueueEntry> {
  /**
   * The changes since the queues were last requested. They are applied again to the response, because
   * it might be older.
   */
  newerChanges: QueueChange[];
}

const NO_COOLDOWN: QueueCooldown = {queueId: null, cooldown: null};

/** Applies an event to the user's queues. Applying an event twice has no further effect. */
function applyQueueChange(
  {players, lastPlayed}: UserQueueEntry,
  change: QueueChange,
): UserQueueEntry {
  const entries = players ?? [];
  if ('joined' in change) {
    const otherEntries = entries.filter(({queueId}) => queueId !== change.joined.queueId);
    return {players: [...otherEntries, change.joined], lastPlayed: lastPlayed ?? NO_COOLDOWN};
  }
  // A player who leaves one queue of a hub is removed from all queues of that hub.
  const {entityId, queueId, cooldown} = change.left;
  return {
    players: entries.filter(entry => entry.entityId !== entityId),
    lastPlayed: cooldown ? {queueId, cooldown} : (lastPlayed ?? NO_COOLDOWN),
  };
}

function handleQueueChange(state: UserQueuesState, userId: string, change: QueueChange): void {
  state.entities[userId] = applyQueueChange(state.entities[userId] ?? {}, change);
  state.newerChanges.push(change);
}

interface WithUserId {
  userId: string;
}

export const resetQueueCooldown = createPayloadedAction<WithUserId>('resetQueueCooldown');

/** The queues that the signed-in user is in, by user id. */
export const userQueues = createDomain<UserQueuesState>('userQueues', {
  ...createEntitiesState<UserQueueEntry>(),
  newerChanges: [],
})
  .addRequest(getUserQueues, {
    request(state) {
      state.newerChanges = [];
    },
    success(state, action) {
      const {userId} = action.meta.request.args;
      const {players, ...rest} = action.payload ?? {};
      const entry = {...rest, ...(players && {players: players.filter(isRecord)})};
      state.entities[userId] = state.newerChanges.reduce(applyQueueChange, entry);
      setResult(state, action, userId);
    },
  })
  .addSocket<{entity: QueuePlayerEntry}, WithUserId>(
    userQueueSubscribed.dataActionType,
    (state, {payload, meta}) => handleQueueChange(state, meta.userId, {joined: payload.entity}),
  )
  .addSocket<{entity: LeftQueue}, WithUserId>(
    userQueueUnsubscribed.dataActionType,
    (state, {payload, meta}) => handleQueueChange(state, meta.userId, {left: payload.entity}),
  )
  .addCase(resetQueueCooldown, (state, {payload}) => {
    if (!payload) return;
    const {players, lastPlayed} = state.entities[payload.userId] ?? {};
    state.entities[payload.userId] = {
      players: (players ?? []).filter(({queueId}) => queueId !== lastPlayed?.queueId),
      lastPlayed: NO_COOLDOWN,
    };
  });
