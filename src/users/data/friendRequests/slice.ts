import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {isResponseOutdated, type RequestAction, trackChange} from '#/core/requests/changeTracking';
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

interface LoadedPage {
  offset: number;
  /** Whether the list ends with this page, because it isn't full. */
  isLast: boolean;
  senderIds: string[];
}

interface RequestsState extends EntitiesState<FriendRequest> {
  /** The pages that were loaded since the app last requested the first page. */
  loadedPages: LoadedPage[];
  /**
   * The senders of requests that arrived after the app last requested the first page. The loaded
   * pages might not include these requests yet.
   */
  newSenderIds: string[];
}

function removeRequests(state: Draft<RequestsState>, senderIds: string[]): void {
  for (const id of senderIds) {
    trackChange(state, id);
    delete state.entities[id];
  }
}

/**
 * Removes requests that no page includes. They were answered on another device while this device
 * missed realtime events. Does nothing until all pages up to the last one are loaded, in any order.
 * Until then, a request might have moved to a page that is still missing. Pages after the last one
 * don't count, because they were loaded when the list was longer.
 */
function removeUnlistedRequests(state: Draft<RequestsState>, pageSize: number): void {
  const listedIds: string[] = [];
  let page: LoadedPage | undefined;
  for (let offset = 0; !page?.isLast; offset += pageSize) {
    page = state.loadedPages.find(loadedPage => loadedPage.offset === offset);
    if (!page) return;
    listedIds.push(...page.senderIds);
  }
  for (const id of removeIds(Object.keys(state.entities), [...listedIds, ...state.newSenderIds]))
    delete state.entities[id];
}

const initialRequestsState: RequestsState = {
  ...createEntitiesState(),
  loadedPages: [],
  newSenderIds: [],
};

/** The friend requests that the signed-in user hasn't answered yet, by the sender's ID. */
export const friendRequests = createDomain('friendRequests', initialRequestsState)
  .addRequest(getFriendRequests, {
    request(state, action) {
      if (action.meta.request.args.offset) return;
      state.loadedPages = [];
      state.newSenderIds = [];
    },
    success(state, action) {
      const page = action.payload ?? [];
      for (const request of page) {
        const id = request?.user?.id;
        if (id && !isResponseOutdated(state, action, id)) storeEntity(state, id, request);
      }
      const senderIds = page.flatMap(request => request?.user?.id ?? []);
      setResult(state, action, senderIds);
      const {limit = FRIEND_REQUESTS_PAGE_SIZE, offset = 0} = action.meta.request.args;
      state.loadedPages = [
        ...state.loadedPages.filter(loadedPage => loadedPage.offset !== offset),
        {offset, isLast: page.length < limit, senderIds},
      ];
      removeUnlistedRequests(state, limit);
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
  // Another player has accepted the user's friend request. If that player had also sent a request
  // to the user, that request is no longer needed, so remove it.
  .addCase(friendshipRequestAcceptedAction, (state, {payload}) =>
    removeRequests(state, [payload.requested_user.id]),
  )
  .addCase(friendRequestReceivedAction, (state, {payload: {created_at, requesting_user: user}}) => {
    storeEntity(state, user.id, {createdAt: created_at, user});
    state.newSenderIds.push(user.id);
  });

/** The only key for change tracking, because this slice contains a single number. */
const COUNT_KEY = 'count';

interface CountState extends SingletonState<number> {
  /**
   * Senders whose answered requests were already subtracted from the count. Each answer is reported
   * twice, by the response and by a realtime event, but must be subtracted only once.
   */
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

const initialCountState: CountState = {...createSingletonState(0), subtractedSenderIds: []};

/**
 * Whether friend requests arrived or were answered while this response was in flight. The count in
 * the response might then be wrong.
 */
export const isCountOutdated = (state: CountState, action: RequestAction): boolean =>
  isResponseOutdated(state, action, COUNT_KEY);

export const friendRequestsCount = createDomain('friendRequestsCount', initialCountState)
  .addRequest(getFriendRequestsCount, {
    success(state, action) {
      if (!isCountOutdated(state, action)) storeCount(state, action.payload);
    },
  })
  .addCase([acceptFriendRequests.request, rejectFriendRequests.request], (state, {meta}) => {
    // If `subtractedSenderIds` contains one of these senders, that entry belongs to an earlier
    // request from the same sender. Remove the entry, so that the new request is subtracted, too.
    state.subtractedSenderIds = removeIds(state.subtractedSenderIds, meta.request.args.requestIds);
  })
  .addCase([acceptFriendRequests.success, rejectFriendRequests.success], (state, {payload}) =>
    subtractFromCount(state, payload.users),
  )
  .addCase(friendRequestsUpdateAction, (state, {payload}) => {
    subtractFromCount(state, getAnsweredUserIds(payload));
    storeCount(state, payload);
  })
  // Another player has accepted the user's friend request. If that player had also sent a request
  // to the user, that request no longer counts. The event doesn't contain the new count, so
  // `refetchCount` requests it.
  .addCase(friendshipRequestAcceptedAction, state => trackChange(state, COUNT_KEY))
  .addCase(friendRequestReceivedAction, (state, {payload}) => {
    state.subtractedSenderIds = removeIds(state.subtractedSenderIds, [payload.requesting_user.id]);
    state.entity += 1;
    storeCount(state, payload);
    trackChange(state, COUNT_KEY);
  });
