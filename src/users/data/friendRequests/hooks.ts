/*
 * Provides the hooks through which components load, answer and send friend requests and use the
 * related realtime events. The list and its count come from separate requests and separate slices.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {createSelectEntityListByRequest, selectRequestRecord} from '#/core/requests/selectors';
import type {SingletonState} from '#/core/requests/types';
import * as events from './events';
import * as requests from './requests';
import type {FriendRequest} from './types';

export const useGetFriendRequests = createUseLoadMoreRequestHook(
  requests.getFriendRequests,
  createSelectEntityListByRequest<FriendRequest>(),
);
/**
 * This slice holds a single number in `entity` instead of records by ID, hence the cast.
 */
export const useGetFriendRequestsCount = createUseRequestHook(
  requests.getFriendRequestsCount,
  slice => (slice as SingletonState<number>).entity,
);

/**
 * Creating and answering requests return only user IDs, so these three hooks select the request
 * record instead of an entity.
 */
export const useCreateFriendRequest = createUseDispatchableRequestHook(
  requests.createFriendRequest,
  selectRequestRecord,
);
export const useAcceptFriendRequests = createUseDispatchableRequestHook(
  requests.acceptFriendRequests,
  selectRequestRecord,
);
export const useRejectFriendRequests = createUseDispatchableRequestHook(
  requests.rejectFriendRequests,
  selectRequestRecord,
);

/**
 * These hooks take the socket actions. The reducers handle the matching data actions instead.
 */
export const useUserFriendRequestsUpdates = createUseSocketActionHook(events.friendRequestsUpdate);
export const useUserFriendRequestReceived = createUseSocketActionHook(events.friendRequestReceived);
export const useUserFriendshipRequestAccepted = createUseSocketActionHook(
  events.friendshipRequestAccepted,
);
