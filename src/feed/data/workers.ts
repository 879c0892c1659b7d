import type {PayloadAction} from '@reduxjs/toolkit';
import {call, put, select, takeEvery} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {AUTH_SUCCESS, SET_ACCESS_TOKEN} from '#/auth/tokens/actions';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {GAP_ENDED} from '#/core/device/gaps';
import {openToast} from '#/core/feedback/toasts';
import {currentSession} from '#/core/store/session';
import {alertIcons} from '#/ui/media/systemIcons';
import {ruby50} from '#/ui/theme/colors/palette';
import * as api from './api';
import {selectLacksOwnProfiles} from './selectors';
import * as actions from './socialActions';
import type {Repost} from './types';

const REPOSTING = {
  call: api.repost,
  success: actions.repostSuccess,
  failure: actions.repostFailure,
};
const TAKING_BACK = {
  call: api.removeRepost,
  success: actions.deleteRepostSuccess,
  failure: actions.deleteRepostFailure,
};

/** The button changes only with the answer, so a second tap before it is dropped. */
export function* watchReposts(): Generator {
  const underWay = new Set<string>();

  function* send(step: typeof REPOSTING, {payload}: PayloadAction<Repost>): Generator {
    const {postId, repostProfile} = payload;
    const key = `${postId} ${repostProfile.id}`;
    if (underWay.has(key)) return;
    underWay.add(key);
    const session = currentSession();
    const userId = yield select(selectCurrentUserId);
    const isCurrentUser = repostProfile.type === 'user' && repostProfile.id === userId;
    try {
      const {data} = (yield call(step.call, payload)) as {data: unknown};
      if (data && session === currentSession()) {
        yield put(step.success({...payload, isCurrentUser}));
      }
    } catch (error) {
      if (session === currentSession()) yield put(step.failure(error));
    } finally {
      underWay.delete(key);
    }
  }

  yield takeEvery(actions.repostRequest, send, REPOSTING);
  yield takeEvery(actions.deleteRepostRequest, send, TAKING_BACK);
}

function* apologize(sharedMessage: string): Generator {
  const iconSource = alertIcons.circle_cross_filled;
  yield put(openToast({sharedMessage, iconSource, iconColor: ruby50}));
}

/** Rights may have changed with every new token. */
function* loadOwnProfiles({type, payload}: PayloadAction<unknown>): Generator {
  if (type === AUTH_SUCCESS || payload) yield put(actions.fetchProfilesV2.request());
}

/** Without its rights the app offers no way to post: one lost answer mustn't last the session. */
function* makeUpOwnProfiles(): Generator {
  if ((yield select(selectIsLoggedIn)) && (yield select(selectLacksOwnProfiles))) {
    yield put(actions.fetchProfilesV2.request());
  }
}

export function* watchPosts(): Generator {
  yield takeEvery(actions.createComment.FAILURE, apologize, 'couldNotCreateComment');
  yield takeEvery(actions.createPost.FAILURE, apologize, 'couldNotCreatePost');
  yield takeEvery([AUTH_SUCCESS, SET_ACCESS_TOKEN], loadOwnProfiles);
  yield takeEvery([...GAP_ENDED, actions.fetchPosts.SUCCESS], makeUpOwnProfiles);
}
