import type {Action} from '@reduxjs/toolkit';
import {call, delay, put, race, take} from 'redux-saga/effects';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {
  FETCH_CURRENT_SESSION_FAILURE,
  FETCH_CURRENT_SESSION_SUCCESS,
  fetchCurrentSessionRequest,
} from '#/auth/session/actions';
import {refreshRetryDelay} from '#/auth/tokenWorkers';
import type {ChatCommand} from '#/chat/state/services';
import {getMissingVCards} from '#/chat/state/vCards/commands';
import {setVCardsFetched} from '#/core/device/init';
import {getFeatureFlags} from '#/core/flags/slice';
import {currentSession, UNAUTH} from '#/core/store/session';
import {getTime} from '#/core/time/serverTime';
import {putCommand} from '#/core/workers/putCommand';
import {getGames} from '#/games/data/config/requests';
import {getActivityRecipientsCount} from '#/shell/activity/requests';

/** Asks for the session until it is there: without it nothing knows who is signed in. */
function* fetchSession(): Generator {
  for (let failures = 0; ; failures++) {
    yield put(fetchCurrentSessionRequest());
    const answer = (yield take([
      FETCH_CURRENT_SESSION_SUCCESS,
      FETCH_CURRENT_SESSION_FAILURE,
    ])) as Action;
    if (answer.type === FETCH_CURRENT_SESSION_SUCCESS) return;
    yield delay(refreshRetryDelay(failures));
  }
}

/** The lists of friends wait for these, also when there are none or the call fails. */
const loadFriendVCards = (): ChatCommand<Promise<void>> => async (dispatch, getState) => {
  const session = currentSession();
  await dispatch(getMissingVCards(selectFriendsIds(getState()) ?? []));
  if (session === currentSession()) dispatch(setVCardsFetched(true));
};

function* loadPrivateData(): Generator {
  yield putCommand(getGames({}));
  yield* fetchSession();
  yield putCommand(getTime());
  yield putCommand(getFeatureFlags());
  yield putCommand(getActivityRecipientsCount());
  yield putCommand(loadFriendVCards());
}

/** Loads what belongs to the signed-in user, after every sign-in. */
export function* fetchPrivateDataWorker(): Generator {
  yield race({loaded: call(loadPrivateData), unauth: take(UNAUTH)});
}
