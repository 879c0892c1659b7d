import type {RootState} from '#/app/rootReducer';
import type {QueuePlayerEntry, UserQueueEntry} from './types';

/** Returns all queues that the user is in, and the latest cooldown. */
export const selectCurrentUserQueue = (
  state: RootState,
  {userId}: {userId?: string},
): UserQueueEntry | undefined => state.userQueues.entities[userId ?? ''];

/**
 * Finds one of the signed-in user's queues. Searches the only record, because the slice doesn't
 * store the queues of other users.
 */
const findQueueEntry = (state: RootState, predicate: (entry: QueuePlayerEntry) => boolean) =>
  Object.values(state.userQueues.entities)[0]?.players?.find(predicate);

/** Returns when the user joined the queue, or null if the user isn't in it. */
export const selectQueueingSince = (state: RootState, {queueId = ''}: {queueId?: string}) =>
  findQueueEntry(state, entry => entry.queueId === queueId)?.insertedAt ?? null;

/** Finds the user's queue in a hub. Despite the function's name, `entityId` is the hub's id. */
export const selectQueueById = (state: RootState, entityId: string | null = null) =>
  findQueueEntry(state, entry => entry.entityId === entityId) ?? null;

/** Returns when the user can join this queue again, or undefined if there is no cooldown. */
export const makeSelectCurrentUserQueueCooldown =
  () =>
  (state: RootState, {userId, queueId}: {userId?: string; queueId?: string}) => {
    const {lastPlayed} = selectCurrentUserQueue(state, {userId}) ?? {};
    return (lastPlayed?.queueId === queueId && lastPlayed?.cooldown) || undefined;
  };
