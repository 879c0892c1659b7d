import type {PayloadAction} from '@reduxjs/toolkit';
import {takeLatest} from 'redux-saga/effects';
import {verifyEmail} from '#/auth/account/emailVerification';
import {refreshAccount} from '#/auth/session/worker';
import {RESUME_ACTIONS} from '#/core/device/resumeCount';
import {UNAUTH} from '#/core/store/session';
import {isolateErrors} from '#/core/workers/errorHandling';
import {pollWithoutRealtime} from '#/core/workers/pollWithoutRealtime';
import {userAccountOperationSuccess} from '#/games/data/accounts/events';
import {resultMissed} from '#/games/data/accounts/requests';
import * as campaign from '#/missions/data/campaign/requests';
import * as campaigns from '#/missions/data/campaigns/requests';
import {updateUserNicknameViaBenefit} from '#/missions/data/monetization/requests';
import {REMOVE_FRIEND_SUCCESS} from '#/users/data/user/legacyRequests';
import {updateUser, updateUserEmail} from '#/users/data/user/requests';

const ACCOUNT_CHANGE_PATTERNS = [
  // A tag or a friend request may have been pushed while nobody listened.
  ...RESUME_ACTIONS,
  // Some fields come back under other names than the session has.
  updateUser.success.type,
  // A request between the two may have ended with the friendship.
  REMOVE_FRIEND_SUCCESS,
  // The push may name what was linked without its account, or never come.
  ({type, payload}: PayloadAction<{user?: unknown} | null>) =>
    type === userAccountOperationSuccess.dataActionType && !payload?.user,
  resultMissed.type,
  // A reward may be points.
  campaign.claimCampaignReward.success.type,
  campaigns.claimCampaignReward.success.type,
  // Perhaps only the answer was lost.
  campaign.claimCampaignReward.failure.type,
  campaigns.claimCampaignReward.failure.type,
  updateUserEmail.failure.type,
  verifyEmail.failure.type,
  updateUserNicknameViaBenefit.failure.type,
];

/** Fetches the account anew whenever it may have changed in ways that no answer and no push tells. */
export function* watchAccountChanges(): Generator {
  yield takeLatest([...ACCOUNT_CHANGE_PATTERNS, UNAUTH], isolateErrors(refreshAccount));
  yield* pollWithoutRealtime(isolateErrors(refreshAccount));
}
