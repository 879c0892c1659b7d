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

/** The account is refetched after these actions. */
const ACCOUNT_CHANGE_PATTERNS = [
  // The app might have missed realtime events while it was offline or in the background.
  ...RESUME_ACTIONS,
  // The response of `updateUser` can use different field names than the stored account.
  updateUser.success.type,
  // Removing a friend can also delete a pending friend request between the two players.
  REMOVE_FRIEND_SUCCESS,
  // The event about a linked game account can lack the player's new data. `resultMissed` means that
  // no event arrived at all.
  ({type, payload}: PayloadAction<{user?: unknown} | null>) =>
    type === userAccountOperationSuccess.dataActionType && !payload?.user,
  resultMissed.type,
  // The reward can be points, which are part of the account.
  campaign.claimCampaignReward.success.type,
  campaigns.claimCampaignReward.success.type,
  // These requests might have succeeded, although their response was lost.
  campaign.claimCampaignReward.failure.type,
  campaigns.claimCampaignReward.failure.type,
  updateUserEmail.failure.type,
  verifyEmail.failure.type,
  updateUserNicknameViaBenefit.failure.type,
];

/**
 * Refetches the account after the actions above. They change the account, but might not contain all
 * of its new data.
 */
export function* watchAccountChanges(): Generator {
  // `UNAUTH` cancels a refetch that is still running. It doesn't start a new one, because
  // `refreshAccount` does nothing while no player is signed in.
  yield takeLatest([...ACCOUNT_CHANGE_PATTERNS, UNAUTH], isolateErrors(refreshAccount));
  yield* pollWithoutRealtime(isolateErrors(refreshAccount));
}
