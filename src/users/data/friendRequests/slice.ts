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
import type {FriendRequest, RequestsUpdate} from './types';

const answeredIn = ({accepted_users, rejected_users}: RequestsUpdate): string[] =>
  [...(accepted_users ?? []), ...(rejected_users ?? [])].map(({id}) => id);

interface RequestsState extends EntitiesState<FriendRequest>, ChangeTracking {
  /** Who has asked since the first page last left. No page need list them yet. */
  newcomers: string[];
}

function remove(state: Draft<RequestsState>, senderIds: string[]): void {
  for (const id of senderIds) {
    trackChange(state, id);
    delete state.entities[id];
  }
}

/** With every page known: what none lists was answered elsewhere while no push got through. */
function dropUnlisted(state: Draft<RequestsState>): void {
  const listed = Object.values(state.requests).flatMap(({result}) =>
    Array.isArray(result) ? result : [],
  );
  for (const id of removeIds(Object.keys(state.entities), [...listed, ...state.newcomers]))
    delete state.entities[id];
}

const noRequests: RequestsState = {
  ...createEntitiesState(),
  ...createChangeTracking(),
  newcomers: [],
};

/** The requests that wait for the signed-in user's answer, by their senders. */
export const friendRequests = createDomain('friendRequests', noRequests)
  .addRequest(getFriendRequests, {
    request(state, action) {
      trackRequestStart(state, action);
      if (!action.meta.request.args.offset) state.newcomers = [];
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
      const isLast = page.length < (action.meta.request.args.limit ?? FRIEND_REQUESTS_PAGE_SIZE);
      if (isLast) dropUnlisted(state);
    },
  })
  .addRequest(acceptFriendRequests, {success: (state, {payload}) => remove(state, payload.users)})
  .addRequest(rejectFriendRequests, {success: (state, {payload}) => remove(state, payload.users)})
  .addRequest(createFriendRequest, {success: false})
  .addCase(friendRequestsUpdateAction, (state, {payload}) => remove(state, answeredIn(payload)))
  // Whoever accepts may have asked too.
  .addCase(friendshipRequestAcceptedAction, (state, {payload}) =>
    remove(state, [payload.requested_user.id]),
  )
  .addCase(friendRequestReceivedAction, (state, {payload: {created_at, requesting_user: user}}) => {
    storeEntity(state, user.id, {createdAt: created_at, user});
    state.newcomers.push(user.id);
  });

/** The one thing that changes in the slice of the number. */
const COUNT = 'count';

interface CountState extends SingletonState<number>, ChangeTracking {
  /** Senders whose requests are counted off. Answer and push both tell of each, in either order. */
  countedOff: string[];
}

function countOff(state: Draft<CountState>, senderIds: string[]): void {
  state.entity = Math.max(0, state.entity - removeIds(senderIds, state.countedOff).length);
  state.countedOff = addIds(state.countedOff, senderIds);
  trackChange(state, COUNT);
}

function takeCount(state: Draft<CountState>, told?: {count?: number} | null): void {
  if (typeof told?.count === 'number') state.entity = told.count;
}

const noCount: CountState = {...createSingletonState(0), ...createChangeTracking(), countedOff: []};

/** Whether requests came or went while this answer was on its way, which may not count them. */
export const isCountOutdated = (state: CountState, action: RequestAction): boolean =>
  isResponseOutdated(state, action, COUNT);

export const friendRequestsCount = createDomain('friendRequestsCount', noCount)
  .addRequest(getFriendRequestsCount, {
    request: trackRequestStart,
    success(state, action) {
      if (!isCountOutdated(state, action)) takeCount(state, action.payload);
    },
  })
  .addCase([acceptFriendRequests.request, rejectFriendRequests.request], (state, {meta}) => {
    // They may have asked again while no push got through.
    state.countedOff = removeIds(state.countedOff, meta.request.args.requestIds);
  })
  .addCase([acceptFriendRequests.success, rejectFriendRequests.success], (state, {payload}) =>
    countOff(state, payload.users),
  )
  .addCase(friendRequestsUpdateAction, (state, {payload}) => {
    countOff(state, answeredIn(payload));
    takeCount(state, payload);
  })
  // Only the service knows whether whoever accepts has asked too: the worker asks it.
  .addCase(friendshipRequestAcceptedAction, state => trackChange(state, COUNT))
  .addCase(friendRequestReceivedAction, (state, {payload}) => {
    state.countedOff = removeIds(state.countedOff, [payload.requesting_user.id]);
    state.entity += 1;
    takeCount(state, payload);
    trackChange(state, COUNT);
  });
