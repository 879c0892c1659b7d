import type {Action} from '@reduxjs/toolkit';
import {buffers, type Channel} from 'redux-saga';
import {actionChannel, all, putResolve, select, take} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {userAccountOperationSuccess} from '#/games/data/accounts/events';
import {deletePlatform} from '#/games/data/accounts/requests';
import {updateGameRegion} from '#/games/data/profile/requests';
import {membershipPaused, membershipsUpdated} from '#/missions/data/memberships/events';
import {updateUserNicknameViaBenefit} from '#/missions/data/monetization/requests';
import {getUserMembershipSummaries} from '#/missions/data/summaries/requests';
import {getUserSummaries, getUserSummariesV2} from '#/users/data/summaries/requests';
import {getUserById} from '#/users/data/user/requests';
import type {RootState} from './rootReducer';

/** What changes the account through another service than that of the users. */
const ACCOUNT_CHANGES = [
  updateGameRegion.success.type,
  userAccountOperationSuccess.dataActionType,
  deletePlatform.success.type,
  updateUserNicknameViaBenefit.success.type,
  membershipsUpdated.dataActionType,
  membershipPaused.dataActionType,
];

const FORCE = {force: true};

/** The commands that fetch those of the copies that are held. */
function selectRefetchThunks(state: RootState) {
  const userId = selectCurrentUserId(state);
  if (!userId) return [];
  return [
    state.users.entities[userId] && getUserById({userId}, FORCE),
    state.userSummaries_next.entities[userId] && getUserSummaries([userId], FORCE),
    state.userSummaries_next_v2.entities[userId] && getUserSummariesV2([userId], FORCE),
    // They tell when the nickname may change again, which no push does.
    state.userMembershipsSummaries.entities[userId] && getUserMembershipSummaries({userId}, FORCE),
  ].filter(Boolean);
}

/** The user's own profile and summaries are copies of the account, which nobody would ask for again. */
export function* watchOwnAccount(): Generator {
  // An answer that is on its way may be older than a change: one more round follows it.
  const changeChannel = (yield actionChannel(
    ACCOUNT_CHANGES,
    buffers.sliding(1),
  )) as Channel<Action>;
  while (true) {
    yield take(changeChannel);
    const thunks = (yield select(selectRefetchThunks)) as Action[];
    yield all(thunks.map(thunk => putResolve(thunk)));
  }
}
