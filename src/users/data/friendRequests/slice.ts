import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  type RequestAction,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  createSingletonState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SingletonState} from '#/core/requests/types';
import {FRIEND_REQUESTS_PAGE_SIZE} from './api';
import {
  friendRequestReceivedAction,
  friendRequestsUpdateAction,
  friendshipRequestAcceptedAction,
} from './events';
import {
  acceptFriendRequests,
  createFriendRequest,
  getFriendRequests,
  getFriendRequestsCount,
  rejectFriendRequests,
} from './requests';
import type {FriendRequest, FriendRequestsUpdateEvent} from './types';

const getAnsweredUserIds = ({
  accepted_users,
  rejected_users,
}: FriendRequestsUpdateEvent): string[] =>
  [...(accepted_users ?? []), ...(rejected_users ?? [])].map(({id}) => id);

interface RequestsState extends EntitiesState<FriendRequest>, ChangeTracking {
  /** Who has asked since the first page last left. No page need list them yet. */
  newSenderIds: string[];
}

function removeRequests(state: Draft<RequestsState>, senderIds: string[]): void {
  for (const id of senderIds) {
    trackChange(state, id);
    delete state.entities[id];
  }
}

/** With every page known: what none lists was answered elsewhere while no push got through. */
function removeUnlistedRequests(state: Draft<RequestsState>): void {
  const listedIds = Object.values(state.requests).flatMap(({result}) =>
    Array.isArray(result) ? result : [],
  );
  for (const id of removeIds(Object.keys(state.entities), [...listedIds, ...state.newSenderIds]))
    delete state.entities[id];
}

const initialRequestsState: RequestsState = {
  ...createEntitiesState(),
  ...createChangeTracking(),
  newSenderIds: [],
};

/** The requests that wait for the signed-in user's answer, by their senders. */
export const friendRequests = createDomain('friendRequests', initialRequestsState)
  .addRequest(getFriendRequests, {
    request(state, action) {
      trackRequestStart(state, action);
      if (!action.meta.request.args.offset) state.newSenderIds = [];
    },
    success(state, action) {
      const page = action.payload ?? [];
      for (const request of page) {
        const id = request?.user?.id;
        if (id && !isResponseOutdated(state, action, id)) storeEntity(state, id, request);
      }
      setResult(
        state,
        action,
        page.flatMap(request => request?.user?.id ?? []),
      );
      const isLastPage =
        page.length < (action.meta.request.args.limit ?? FRIEND_REQUESTS_PAGE_SIZE);
      if (isLastPage) removeUnlistedRequests(state);
    },
  })
  .addRequest(acceptFriendRequests, {
    success: (state, {payload}) => removeRequests(state, payload.users),
  })
  .addRequest(rejectFriendRequests, {
    success: (state, {payload}) => removeRequests(state, payload.users),
  })
  .addRequest(createFriendRequest, {success: false})
  .addCase(friendRequestsUpdateAction, (state, {payload}) =>
    removeRequests(state, getAnsweredUserIds(payload)),
  )
  // Whoever accepts may have asked too.
  .addCase(friendshipRequestAcceptedAction, (state, {payload}) =>
    removeRequests(state, [payload.requested_user.id]),
  )
  .addCase(friendRequestReceivedAction, (state, {payload: {created_at, requesting_user: user}}) => {
    storeEntity(state, user.id, {createdAt: created_at, user});
    state.newSenderIds.push(user.id);
  });

/** The one thing that changes in the slice of the number. */
const COUNT_KEY = 'count';

interface CountState extends SingletonState<number>, ChangeTracking {
  /** Senders whose requests are counted off. Answer and push both tell of each, in either order. */
  subtractedSenderIds: string[];
}

function subtractFromCount(state: Draft<CountState>, senderIds: string[]): void {
  state.entity = Math.max(0, state.entity - removeIds(senderIds, state.subtractedSenderIds).length);
  state.subtractedSenderIds = addIds(state.subtractedSenderIds, senderIds);
  trackChange(state, COUNT_KEY);
}

function storeCount(state: Draft<CountState>, response?: {count?: number} | null): void {
  if (typeof response?.count === 'number') state.entity = response.count;
}

const initialCountState: CountState = {
  ...createSingletonState(0),
  ...createChangeTracking(),
  subtractedSenderIds: [],
};

/** Whether requests came or went while this answer was on its way, which may not count them. */
export const isCountOutdated = (state: CountState, action: RequestAction): boolean =>
  isResponseOutdated(state, action, COUNT_KEY);

export const friendRequestsCount = createDomain('friendRequestsCount', initialCountState)
  .addRequest(getFriendRequestsCount, {
    request: trackRequestStart,
    success(state, action) {
      if (!isCountOutdated(state, action)) storeCount(state, action.payload);
    },
  })
  .addCase([acceptFriendRequests.request, rejectFriendRequests.request], (state, {meta}) => {
    // They may have asked again while no push got through.
    state.subtractedSenderIds = removeIds(state.subtractedSenderIds, meta.request.args.requestIds);
  })
  .addCase([acceptFriendRequests.success, rejectFriendRequests.success], (state, {payload}) =>
    subtractFromCount(state, payload.users),
  )
  .addCase(friendRequestsUpdateAction, (state, {payload}) => {
    subtractFromCount(state, getAnsweredUserIds(payload));
    storeCount(state, payload);
  })
  // Only the service knows whether whoever accepts has asked too: the worker asks it.
  .addCase(friendshipRequestAcceptedAction, state => trackChange(state, COUNT_KEY))
  .addCase(friendRequestReceivedAction, (state, {payload}) => {
    state.subtractedSenderIds = removeIds(state.subtractedSenderIds, [payload.requesting_user.id]);
    state.entity += 1;
    storeCount(state, payload);
    trackChange(state, COUNT_KEY);
  });
