import {takeEvery, takeLatest} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {RequestStatus} from '#/core/requests/types';
import {select} from '#/core/workers/effects';
import {putThunk} from '#/core/workers/putThunk';
import {retryUntilUpToDate} from '#/core/workers/retryUntilUpToDate';
import {waitUntil} from '#/core/workers/waitUntil';
import {friendRequestsUpdateAction, friendshipRequestAcceptedAction} from './events';
import {
  acceptFriendRequests,
  getFriendRequests,
  getFriendRequestsCount,
  rejectFriendRequests,
} from './requests';
import {selectFriendRequests, selectFriendRequestsCount} from './selectors';
import {isCountOutdated} from './slice';

const selectRequestPages = (state: RootState) =>
  Object.values(state.friendRequests.requests).filter(record => record.pagination);

const selectPaginations = (state: RootState) =>
  selectRequestPages(state).flatMap(({pagination}) => pagination ?? []);

/**
 * Whether the loaded pages must be refetched. This is the case if they have free rows and the
 * server might have more requests to fill these rows.
 */
function hasMissingRequests(state: RootState): boolean {
  const pages = selectPaginations(state);
  const capacity = pages.reduce((sum, {limit = 0}) => sum + limit, 0);
  const listedCount = Object.keys(selectFriendRequests(state)).length;
  const lastListedIndex = Math.max(0, listedCount - 1);
  // The end of the list is known if a page with `hasMore: false` still has rows. If all requests on
  // that page were answered, only full pages are left. Their `hasMore` is still true, so they must
  // be refetched.
  const isEndKnown = pages.some(
    ({offset = 0, hasMore}) => hasMore === false && offset <= lastListedIndex,
  );
  const isComplete = listedCount === selectFriendRequestsCount(state) && isEndKnown;
  return listedCount < capacity && !isComplete;
}

function* refillPages(): Generator {
  yield* waitUntil(
    state => selectRequestPages(state).every(({status}) => status !== RequestStatus.Loading),
    [getFriendRequests.success.type, getFriendRequests.failure.type],
  );
  const state = yield* select(state => state);
  const userId = selectCurrentUserId(state);
  if (!userId || !hasMissingRequests(state)) return;
  for (const {offset, limit} of selectPaginations(state))
    yield putThunk(getFriendRequests({userId, offset, limit}, {force: true, isBackground: true}));
}

/**
 * Refetches the loaded pages after friend requests were answered. Later requests then move up into
 * these pages, and the list wouldn't load them otherwise.
 */
export function* watchAnsweredFriendRequests(): Generator {
  yield takeLatest(
    [
      acceptFriendRequests.success.type,
      rejectFriendRequests.success.type,
      friendRequestsUpdateAction.type,
    ],
    refillPages,
  );
}

type AcceptedAction = ReturnType<typeof friendshipRequestAcceptedAction>;

/**
 * Refetches the count after another player has accepted the user's friend request. If that player
 * had also sent a request to the user, that request no longer counts.
 */
function* refetchCount({meta: {userId}}: AcceptedAction): Generator {
  if (yield* select(selectFriendRequestsCount))
    yield putThunk(getFriendRequestsCount({userId}, {forceNew: true}));
}

export function* watchFriendRequestsCount(): Generator {
  yield* retryUntilUpToDate(getFriendRequestsCount, (state, action) =>
    isCountOutdated(state.friendRequestsCount, action),
  );
  yield takeEvery(friendshipRequestAcceptedAction.type, refetchCount);
}
