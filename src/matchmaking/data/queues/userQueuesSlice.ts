import {isRecord} from '#/core/records';
import {createDomain, createEntitiesState, setResult} from '#/core/requests/createDomain';
import {type EntitiesState, RequestStatus} from '#/core/requests/types';
import {createPayloadedAction} from '#/core/store/createReducer';
import {userQueueSubscribed, userQueueUnsubscribed} from './events';
import {getUserQueues} from './requests';
import type {LastPlayed, QueuePlayerEntry, UserQueueEntry} from './types';

/** It names one queue, and ends all places of its hub. */
interface Departure {
  entityId: string;
  queueId: string;
  /** Only when the user has to wait before the next join. */
  cooldown?: LastPlayed['cooldown'];
}

type Push = {joined: QueuePlayerEntry} | {left: Departure};

export interface UserQueuesState extends EntitiesState<UserQueueEntry> {
  /** What was pushed while the entry was being fetched; the answer may not know of it. */
  pushedMeanwhile: Push[];
}

const NO_COOLDOWN: LastPlayed = {queueId: null, cooldown: null};

/** The user's queues after a pushed change. It gives the same however often it is applied. */
function applyPush({players, lastPlayed}: UserQueueEntry, push: Push): UserQueueEntry {
  const held = players ?? [];
  if ('joined' in push) {
    const others = held.filter(({queueId}) => queueId !== push.joined.queueId);
    return {players: [...others, push.joined], lastPlayed: lastPlayed ?? NO_COOLDOWN};
  }
  const {entityId, queueId, cooldown} = push.left;
  return {
    players: held.filter(entry => entry.entityId !== entityId),
    lastPlayed: cooldown ? {queueId, cooldown} : (lastPlayed ?? NO_COOLDOWN),
  };
}

function takePush(state: UserQueuesState, userId: string, push: Push): void {
  state.entities[userId] = applyPush(state.entities[userId] ?? {}, push);
  const record = state.requests[getUserQueues.getRequestIdAndPagination({userId}).requestId];
  if (record?.status === RequestStatus.Loading) state.pushedMeanwhile.push(push);
}

interface WithUserId {
  userId: string;
}

export const resetQueueCooldown = createPayloadedAction<WithUserId>('resetQueueCooldown');

/** The queues that the signed-in user is in, by user id. */
export const userQueues = createDomain<UserQueuesState>('userQueues', {
  ...createEntitiesState<UserQueueEntry>(),
  pushedMeanwhile: [],
})
  .addRequest(getUserQueues, {
    request(state) {
      state.pushedMeanwhile = [];
    },
    success(state, action) {
      const {userId} = action.meta.request.args;
      const {players, ...rest} = action.payload ?? {};
      const entry = {...rest, ...(players && {players: players.filter(isRecord)})};
      state.entities[userId] = state.pushedMeanwhile.reduce(applyPush, entry);
      setResult(state, action, userId);
    },
  })
  .addSocket<{entity: QueuePlayerEntry}, WithUserId>(
    userQueueSubscribed.dataActionType,
    (state, {payload, meta}) => takePush(state, meta.userId, {joined: payload.entity}),
  )
  .addSocket<{entity: Departure}, WithUserId>(
    userQueueUnsubscribed.dataActionType,
    (state, {payload, meta}) => takePush(state, meta.userId, {left: payload.entity}),
  )
  .addCase(resetQueueCooldown, (state, {payload}) => {
    if (!payload) return;
    const {players, lastPlayed} = state.entities[payload.userId] ?? {};
    state.entities[payload.userId] = {
      players: (players ?? []).filter(({queueId}) => queueId !== lastPlayed?.queueId),
      lastPlayed: NO_COOLDOWN,
    };
  });
