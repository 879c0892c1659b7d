/*
 * Pairs the presence requests with the selectors that read their results from the store. The hooks
 * for users look up the IDs in the request's own record, whereas the hooks for counts read the
 * whole map, whichever request filled it.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {count, getPresence, getUserPresence} from './requests';
import {selectPresenceByRequest, selectPresenceCounts} from './selectors';

export const useGetUserPresence = createUseDispatchableRequestHook(
  getUserPresence,
  selectPresenceByRequest,
);
export const useGetPresence = createUseDispatchableRequestHook(
  getPresence,
  selectPresenceByRequest,
);
export const useGetPresenceCount = createUseDispatchableRequestHook(count, selectPresenceCounts);
export const useGetUserPresenceRequest = createUseRequestHook(count, selectPresenceCounts);
