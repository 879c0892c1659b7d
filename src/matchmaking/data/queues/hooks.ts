/*
 * Wraps the queue requests and socket actions in React hooks for components. Request hooks pair a
 * thunk with a selector that finds its result in the store, or go without one where no result is
 * read back. The socket hooks at the end do the same for the actions in events.ts. The one hook
 * with logic of its own combines the stored queue entries of the current user with the leave
 * request.
 */
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import * as events from './events';
import * as requests from './requests';
import type {QueueRecord} from './types';
import {selectCurrentUserQueue} from './userQueueSelectors';

const selectRequestedQueue = createSelectEntityByRequest<QueueRecord>();
const selectRequestedQueues = createSelectEntityListByRequest<QueueRecord>();

/**
 * For requests that answer with a single queue; those that answer with a list need
 * selectRequestedQueues instead.
 */
const createUseQueueRequestHook = <A, R>(request: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(request, selectRequestedQueue);

export const useGetQueuesByEntity = createUseRequestHook(
  requests.getQueuesByEntity,
  selectRequestedQueues,
);
export const useGetQueuesByEntityDispatchable = createUseDispatchableRequestHook(
  requests.getQueuesByEntity,
  selectRequestedQueues,
);
export const useGetQueue = createUseRequestHook(requests.getQueue, selectRequestedQueue);
export const useUpdateQueue = createUseQueueRequestHook(requests.updateQueue);
export const useSaveQueue = createUseQueueRequestHook(requests.saveQueue);
/**
 * Has no selector, so the hook is given no way to look up an entity for the result.
 */
export const useDeleteQueue = createUseDispatchableRequestHook(requests.removeQueue);
export const useUpdateQueueFeatures = createUseQueueRequestHook(requests.updateQueueFeatures);
export const useUpdateQueuePermissions = createUseQueueRequestHook(requests.updateQueuePermissions);

/**
 * Uses its own selector without the QueueRecord type, since the API leaves the payload of a join
 * untyped.
 */
export const useJoinQueue = createUseDispatchableRequestHook(
  requests.joinQueue,
  createSelectEntityByRequest(),
);
export const useJoinQueuesByEntity = createUseDispatchableRequestHook(requests.joinQueuesByEntity);
export const useLeaveQueue = createUseDispatchableRequestHook(requests.leaveQueue);
export const useLeaveQueueByEntity = createUseDispatchableRequestHook(requests.leaveQueuesByEntity);

/** The "Play" button joins all open queues of a hub, so the player has to leave all of them. */
export function useLeaveHubQueues(hubId?: string) {
  const userId = useAppSelector(selectCurrentUserId);
  // This is undefined while the store holds no queue record for the user, which the loop below
  // treats as an empty list.
  const queueEntries = useAppSelector(state => selectCurrentUserQueue(state, {userId})?.players);
  const {dispatchRequest, isLoading} = useLeaveQueue();
  // Sends one request per matching entry and doesn't wait for the answers. With entries for queues
  // q1 and q3 in hub h1 and q2 in hub h2, a hubId of h1 leaves q1 and q3 and keeps q2.
  const leaveQueues = () => {
    for (const {entityId, queueId} of queueEntries ?? []) {
      // Without a signed-in user nothing is sent, and the check also narrows userId to a string
      // for the request.
      if (userId && entityId === hubId) dispatchRequest({id: queueId, userId});
    }
  };
  // The loading flag comes from the single useLeaveQueue call above, which all requests of the
  // loop share.
  return {leaveQueues, isLoading};
}

export const useQueueCountUpdated = createUseSocketActionHook(events.queueCountUpdated);
export const useQueueUpdated = createUseSocketActionHook(events.queueUpdated);
export const useQueueDeleted = createUseSocketActionHook(events.queueDeleted);
export const useHubQueueCreated = createUseSocketActionHook(events.queueCreated);
export const useQueueClosed = createUseSocketActionHook(events.queueClosed);
export const useUserQueueSubscribed = createUseSocketActionHook(events.userQueueSubscribed);
export const useUserQueueUnsubscribed = createUseSocketActionHook(events.userQueueUnsubscribed);
