import {buffers} from 'redux-saga';
import {actionChannel, all, putResolve, take} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {runEffect, select} from '#/core/workers/effects';
import {userAccountOperationSuccess} from '#/games/data/accounts/events';
import {deletePlatform} from '#/games/data/accounts/requests';
import {updateGameRegion} from '#/games/data/profile/requests';
import {membershipPaused, membershipsUpdated} from '#/missions/data/memberships/events';
import {updateUserNicknameViaBenefit} from '#/missions/data/monetization/requests';
import {getUserMembershipSummaries} from '#/missions/data/summaries/requests';
import {getUserSummaries, getUserSummariesV2} from '#/users/data/summaries/requests';
import {getUserById} from '#/users/data/user/requests';
import type {RootState} from './rootReducer';

/** Actions that update the account in the store, but not the copies of its data in other slices. */
const ACCOUNT_CHANGES = [
  updateGameRegion.success.type,
  userAccountOperationSuccess.dataActionType,
  deletePlatform.success.type,
  updateUserNicknameViaBenefit.success.type,
  membershipsUpdated.dataActionType,
  membershipPaused.dataActionType,
];

const FORCE = {force: true};

/** Returns one request for each slice that contains a copy of the account's data. */
function selectRefetchThunks(state: RootState) {
  const userId = selectCurrentUserId(state);
  if (!userId) return [];
  return [
    state.users.entities[userId] && getUserById({userId}, FORCE),
    state.userSummaries_next.entities[userId] && getUserSummaries([userId], FORCE),
    state.userSummaries_next_v2.entities[userId] && getUserSummariesV2([userId], FORCE),
    // Refetch this, too, because no event contains the date when the player can change the nickname
    // again.
    state.userMembershipsSummaries.entities[userId] && getUserMembershipSummaries({userId}, FORCE),
  ].flatMap(thunk => thunk ?? []);
}

/**
 * Refetches the user's profile and summaries when the account changes. Both contain copies of the
 * account's data, which would otherwise be outdated.
 */
export function* watchOwnAccount(): Generator {
  // `actionChannel` remembers a change that happens during a refetch. The data is then refetched
  // again, because the response in flight might be older than the change.
  const changeChannel = yield* runEffect(actionChannel(ACCOUNT_CHANGES, buffers.sliding(1)));
  while (true) {
    yield take(changeChannel);
    const thunks = yield* select(selectRefetchThunks);
    yield all(thunks.map(thunk => putResolve(thunk)));
  }
}
