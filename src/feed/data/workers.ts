import type {Action, PayloadAction} from '@reduxjs/toolkit';
import {call, put, select, take, takeEvery} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {AUTH_SUCCESS, SET_ACCESS_TOKEN} from '#/auth/tokens/actions';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {RESUME_ACTIONS} from '#/core/device/resumeCount';
import {openToast} from '#/core/feedback/toasts';
import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectIsFetching} from '#/core/legacyRequests/selectors';
import {deleteDraft, saveSubmittedDraft} from '#/core/memory/drafts';
import {getSessionNumber, UNAUTH} from '#/core/store/session';
import {alertIcons} from '#/ui/media/systemIcons';
import {ruby50} from '#/ui/theme/colors/palette';
import * as api from './api';
import type {Family} from './family';
import {selectCurrentUserHasLiked, selectLacksOwnProfiles} from './selectors';
import * as actions from './socialActions';
import type {Engagement, Repost} from './types';
import {formOf, keepSent, type Sending} from './unsent';

type Answer<A> = Action & {meta: {parameters: A}};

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
    const session = getSessionNumber();
    const userId = yield select(selectCurrentUserId);
    const isCurrentUser = repostProfile.type === 'user' && repostProfile.id === userId;
    try {
      const {data} = (yield call(step.call, payload)) as {data: unknown};
      if (data && session === getSessionNumber()) {
        yield put(step.success({...payload, isCurrentUser}));
      }
    } catch (error) {
      if (session === getSessionNumber()) yield put(step.failure(error));
    } finally {
      underWay.delete(key);
    }
  }

  yield takeEvery(actions.repostRequest, send, REPOSTING);
  yield takeEvery(actions.deleteRepostRequest, send, TAKING_BACK);
}

const LIKE_ANSWERS = [
  ...[actions.sendEngagement.SUCCESS, actions.sendEngagement.FAILURE],
  ...[actions.deleteEngagement.SUCCESS, actions.deleteEngagement.FAILURE],
];

/** One call for a heart is under way at a time. What is pressed meanwhile is sent after its answer. */
export function* watchLikes(): Generator {
  /** Whether the user wants an item liked, until that is sent. */
  const wishes = new Map<string, boolean>();

  function* sendWish(entity: Engagement['entity']): Generator {
    const state = (yield select()) as RootState;
    const requestId = `like_${entity.id}`;
    const isWanted = wishes.get(entity.id);
    if (selectIsFetching(state, requestId)) return;
    wishes.delete(entity.id);
    const isLiked = selectCurrentUserHasLiked(state, {postId: entity.id});
    if (isWanted === undefined || isWanted === isLiked) return;
    const {request} = isWanted ? actions.sendEngagement : actions.deleteEngagement;
    yield put(withRequestId(request)(requestId, {entity, action: {type: 'like'}}));
  }

  yield takeEvery(actions.pressLike, function* ({payload: entity}): Generator {
    wishes.set(entity.id, !(yield select(selectCurrentUserHasLiked, {postId: entity.id})));
    yield* sendWish(entity);
  });
  yield takeEvery(LIKE_ANSWERS, ({meta}: Answer<[Engagement]>) =>
    sendWish(meta.parameters[0].entity),
  );
  yield takeEvery(UNAUTH, () => wishes.clear());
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

/**
 * A count that was read while a comment was on its way may hold it already, and one that can't be
 * deleted since it has gone may be counted still: only a new one tells.
 */
const recount = <A extends unknown[], P>(
  {SUCCESS, FAILURE}: Family<A, P>,
  postIdOf: (args: A) => string | undefined,
) =>
  takeEvery([SUCCESS, FAILURE], function* ({meta}: Answer<A>): Generator {
    const postId = postIdOf(meta.parameters);
    if (postId) yield put(actions.fetchPost.request(postId));
  });

const FAILURES = [actions.createComment.FAILURE, actions.createPost.FAILURE];

/** What is on its way stands in no composer, and the app or the login may end before the answer. */
function* followSending(sending: Sending): Generator {
  const unsent = keepSent(sending);
  const {requestId} = sending.meta;
  yield put(saveSubmittedDraft(unsent.payload));
  const isOver = (action: Action) =>
    action.type === UNAUTH ||
    (action.type !== sending.type && (action as Partial<Sending>).meta?.requestId === requestId);
  const {type} = (yield take(isOver)) as Action<string>;
  if (FAILURES.includes(type)) yield put(unsent);
  else if (type !== UNAUTH) yield put(deleteDraft(formOf(requestId)));
}

export function* watchPosts(): Generator {
  yield takeEvery([actions.createComment.REQUEST, actions.createPost.REQUEST], followSending);
  yield takeEvery(actions.createComment.FAILURE, apologize, 'couldNotCreateComment');
  yield takeEvery(actions.createPost.FAILURE, apologize, 'couldNotCreatePost');
  yield recount(actions.createComment, ([{id}]) => id);
  yield recount(actions.removeComment, ([postId]) => postId);
  yield recount(actions.changeCommentVisibilityStatus, ([{postId}]) => postId);
  yield recount(actions.reportPost, ([{postId}]) => postId);
  yield takeEvery([AUTH_SUCCESS, SET_ACCESS_TOKEN], loadOwnProfiles);
  yield takeEvery([...RESUME_ACTIONS, actions.fetchPosts.SUCCESS], makeUpOwnProfiles);
}
