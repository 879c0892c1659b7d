import {select, takeEvery, takeLatest} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {RequestStatus} from '#/core/requests/types';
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

function* refillPages(): Generator {
  yield* waitUntil(
    state => selectRequestPages(state).every(({status}) => status !== RequestStatus.Loading),
    [getFriendRequests.success.type, getFriendRequests.failure.type],
  );
  const state = (yield select()) as RootState;
  const userId = selectCurrentUserId(state);
  const pages = selectRequestPages(state).flatMap(({pagination}) => pagination ?? []);
  const capacity = pages.reduce((sum, {limit = 0}) => sum + limit, 0);
  const listedCount = Object.keys(selectFriendRequests(state)).length;
  // Pages that were full all say that more follow, though nobody may be left.
  const isEndKnown = pages.some(
    ({offset = 0, hasMore}) => hasMore === false && offset <= Math.max(0, listedCount - 1),
  );
  const isComplete = listedCount >= selectFriendRequestsCount(state) && isEndKnown;
  if (!userId || listedCount >= capacity || isComplete) return;
  for (const {offset, limit} of pages)
    yield putThunk(getFriendRequests({userId, offset, limit}, {force: true, isBackground: true}));
}

/** An answer moves later requests up into pages that are held, where nobody would look for them. */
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

/** Whoever accepts may have asked too, and then fewer requests wait. */
function* refetchCount({meta: {userId}}: AcceptedAction): Generator {
  if (yield select(selectFriendRequestsCount))
    yield putThunk(getFriendRequestsCount({userId}, {forceNew: true}));
}

export function* watchFriendRequestsCount(): Generator {
  yield* retryUntilUpToDate(getFriendRequestsCount, (state, action) =>
    isCountOutdated(state.friendRequestsCount, action),
  );
  yield takeEvery(friendshipRequestAcceptedAction.type, refetchCount);
}
