import type {RootState} from '#/app/rootReducer';
import type {QueuePlayerEntry, UserQueueEntry} from './types';

export const selectCurrentUserQueue = (
  state: RootState,
  {userId}: {userId?: string},
): UserQueueEntry | undefined => state.userQueues.entities[userId ?? ''];

/** The slice contains only one record, which belongs to the signed-in user. */
const findQueueEntry = (state: RootState, predicate: (entry: QueuePlayerEntry) => boolean) =>
  Object.values(state.userQueues.entities)[0]?.players?.find(predicate);

export const selectQueueingSince = (state: RootState, {queueId = ''}: {queueId?: string}) =>
  findQueueEntry(state, entry => entry.queueId === queueId)?.insertedAt ?? null;

export const selectQueueById = (state: RootState, entityId: string | null = null) =>
  findQueueEntry(state, entry => entry.entityId === entityId) ?? null;

/** Returns when the user can join this queue again, or undefined if there is no cooldown. */
export const makeSelectCurrentUserQueueCooldown =
  () =>
  (state: RootState, {userId, queueId}: {userId?: string; queueId?: string}) => {
    const {lastPlayed} = selectCurrentUserQueue(state, {userId}) ?? {};
    return (lastPlayed?.queueId === queueId && lastPlayed?.cooldown) || undefined;
  };
