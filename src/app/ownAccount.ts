/*
 * Refetches the signed-in user's profile and summaries after an action from the list below has
 * changed the account. The watcher starts `reloadCopies` for each such action, and that saga puts
 * one request for each copy which the state already holds. Nothing is kept between two runs,
 * because the user id and the copies are read from the store each time.
 */
import {select, takeLatest} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {putCommand} from '#/core/workers/putCommand';
import {userAccountOperationSuccess} from '#/games/data/accounts/events';
import {deletePlatform} from '#/games/data/accounts/requests';
import {updateGameRegion} from '#/games/data/profile/requests';
import {membershipPaused, membershipsUpdated} from '#/missions/data/memberships/events';
import {updateUserNicknameViaBenefit} from '#/missions/data/monetization/requests';
import {getUserSummaries, getUserSummariesV2} from '#/users/data/summaries/requests';
import {getUserById} from '#/users/data/user/requests';
import type {RootState} from './rootReducer';

/** What changes the account through another service than that of the users. */
const CHANGES = [
  updateGameRegion.success.type,
  userAccountOperationSuccess.dataActionType,
  deletePlatform.success.type,
  updateUserNicknameViaBenefit.success.type,
  membershipsUpdated.dataActionType,
  membershipPaused.dataActionType,
];

/**
 * Goes with each of the three requests, because `reloadCopies` only asks for records that are
 * already in the state.
 */
const FORCE = {force: true};

function* reloadCopies(): Generator {
  const state = (yield select()) as RootState;
  const userId = selectCurrentUserId(state);
  if (!userId) return;
  // A copy that was never loaded is skipped: a user with an entry in `users` but in neither
  // summary slice causes one request, not three.
  if (state.users.entities[userId]) yield putCommand(getUserById({userId}, FORCE));
  if (state.userSummaries_next.entities[userId])
    yield putCommand(getUserSummaries([userId], FORCE));
  if (state.userSummaries_next_v2.entities[userId])
    yield putCommand(getUserSummariesV2([userId], FORCE));
}

/** The user's own profile and summaries are copies of the account, which nobody would ask for again. */
export function* watchOwnAccount(): Generator {
  // If another change arrives while a reload is still running, `takeLatest` cancels that reload
  // and starts again with the newest state.
  yield takeLatest(CHANGES, reloadCopies);
}
