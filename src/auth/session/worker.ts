import type {PayloadAction, UnknownAction} from '@reduxjs/toolkit';
import {buffers, eventChannel} from 'redux-saga';
import {delay, put, select, takeLatest} from 'redux-saga/effects';
import {selectAccount} from '#/auth/currentUser/account';
import {bindUserBetaTagAdded} from '#/auth/realtime/privateUserChannel';
import {GAP_ENDED} from '#/core/device/gaps';
import {UNAUTH} from '#/core/store/session';
import {unhurriedDelay} from '#/core/time/decayer';
import {contain} from '#/core/workers/guard';
import {putEvents} from '#/core/workers/putEvents';
import {addUserTag, setAccount} from './actions';
import {fetchAccount} from './fetchAccount';

export const createPrivateUserBindingsEventChannel = (userId: string) =>
  eventChannel<UnknownAction>(
    emit => bindUserBetaTagAdded(userId, ({tag}) => emit(addUserTag(tag))),
    buffers.expanding(),
  );

/** Gives the user the tags that the platform adds, until whoever started it cancels it. */
export function* subscribePrivateUserChannel(userId: string): Generator {
  yield* putEvents(createPrivateUserBindingsEventChannel(userId));
}

/** It is no new session: whoever begins work when one has loaded must not begin again. */
function* refreshAccount(): Generator {
  for (let attempt = 0; ; attempt++) {
    if (!(yield select(selectAccount))) return;
    try {
      const {data} = yield* fetchAccount();
      return yield put(setAccount(data.payload));
    } catch {
      yield delay(unhurriedDelay(attempt));
    }
  }
}

const MAY_HAVE_CHANGED = [
  // A tag or a friend request may have been pushed while nobody listened.
  ...GAP_ENDED,
  // Some fields come back under other names than the session has.
  'users/updateUser/succeeded',
  // A request between the two may have ended with the friendship.
  'REMOVE_FRIEND_SUCCESS',
  // The push may name what was linked without its account, or never come.
  ({type, payload}: PayloadAction<{user?: unknown} | null>) =>
    type === 'accountIntegration/userAccountOperationSuccess/data' && !payload?.user,
  'accountIntegration/missOutcome',
  // A reward may be points.
  'campaign/claimCampaignReward/succeeded',
  'campaigns/claimCampaignReward/succeeded',
  // Perhaps only the answer was lost.
  'campaign/claimCampaignReward/failed',
  'campaigns/claimCampaignReward/failed',
  'users/updateUserEmail/failed',
  'emailVerification/verifyEmail/failed',
  'monetization_next/updateUserNicknameViaBenefit/failed',
];

export function* watchAccountChanges(): Generator {
  yield takeLatest([...MAY_HAVE_CHANGED, UNAUTH], contain(refreshAccount));
}
