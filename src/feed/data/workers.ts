import type {Action, PayloadAction} from '@reduxjs/toolkit';
import {call, put, take, takeEvery} from 'redux-saga/effects';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {AUTH_SUCCESS, SET_ACCESS_TOKEN} from '#/auth/tokens/actions';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {RESUME_ACTIONS} from '#/core/device/resumeCount';
import {openToast} from '#/core/feedback/toasts';
import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectIsFetching} from '#/core/legacyRequests/selectors';
import {deleteDraft, saveSubmittedDraft} from '#/core/memory/drafts';
import {getSessionNumber, UNAUTH} from '#/core/store/session';
import {runEffect, select} from '#/core/workers/effects';
import {alertIcons} from '#/ui/media/systemIcons';
import {ruby50} from '#/ui/theme/colors/palette';
import * as api from './api';
import type {RequestActions} from './createRequestActions';
import {selectAreOwnProfilesMissing, selectCurrentUserHasLiked} from './selectors';
import * as actions from './socialActions';
import type {Engagement, Repost} from './types';
import {getUnsentDraftKey, type SubmitAction, saveSubmittedPostAsDraft} from './unsentPosts';

type ResponseAction<A> = Action & {meta: {parameters: A}};

const REPOST = {
  call: api.repost,
  success: actions.repostSuccess,
  failure: actions.repostFailure,
};
const UNDO_REPOST = {
  call: api.removeRepost,
  success: actions.deleteRepostSuccess,
  failure: actions.deleteRepostFailure,
};

/** Sends reposts. The button changes only after the response, so taps before that are ignored. */
export function* watchReposts(): Generator {
  const inFlight = new Set<string>();

  function* sendRepost(operation: typeof REPOST, {payload}: PayloadAction<Repost>): Generator {
    const {postId, repostProfile} = payload;
    const key = `${postId} ${repostProfile.id}`;
    if (inFlight.has(key)) return;
    inFlight.add(key);
    const session = getSessionNumber();
    const userId = yield* select(selectCurrentUserId);
    const isCurrentUser = repostProfile.type === 'user' && repostProfile.id === userId;
    try {
      const {data} = yield* runEffect(call(operation.call, payload));
      if (data && session === getSessionNumber()) {
        yield put(operation.success({...payload, isCurrentUser}));
      }
    } catch (error) {
      if (session === getSessionNumber()) yield put(operation.failure(error));
    } finally {
      inFlight.delete(key);
    }
  }

  yield takeEvery(actions.repostRequest, sendRepost, REPOST);
  yield takeEvery(actions.deleteRepostRequest, sendRepost, UNDO_REPOST);
}

const LIKE_RESPONSE_TYPES = [
  ...[actions.sendEngagement.SUCCESS, actions.sendEngagement.FAILURE],
  ...[actions.deleteEngagement.SUCCESS, actions.deleteEngagement.FAILURE],
];

/**
 * Sends likes. Each post or comment has at most one request in flight. If the user presses the like
 * button during this request, the new choice (like or unlike) is sent after the response.
 */
export function* watchLikes(): Generator {
  /** By item ID: whether the user wants to like the item. Deleted when the request is sent. */
  const desiredLikes = new Map<string, boolean>();

  function* syncLike(entity: Engagement['entity']): Generator {
    const state = yield* select(state => state);
    const requestId = `like_${entity.id}`;
    const shouldLike = desiredLikes.get(entity.id);
    if (selectIsFetching(state, requestId)) return;
    desiredLikes.delete(entity.id);
    const isLiked = selectCurrentUserHasLiked(state, {postId: entity.id});
    if (shouldLike === undefined || shouldLike === isLiked) return;
    const {request} = shouldLike ? actions.sendEngagement : actions.deleteEngagement;
    yield put(withRequestId(request)(requestId, {entity, action: {type: 'like'}}));
  }

  yield takeEvery(actions.pressLike, function* ({payload: entity}): Generator {
    desiredLikes.set(entity.id, !(yield* select(selectCurrentUserHasLiked, {postId: entity.id})));
    yield* syncLike(entity);
  });
  yield takeEvery(LIKE_RESPONSE_TYPES, ({meta}: ResponseAction<[Engagement]>) =>
    syncLike(meta.parameters[0].entity),
  );
  yield takeEvery(UNAUTH, () => desiredLikes.clear());
}

function* showErrorToast(sharedMessage: string): Generator {
  const iconSource = alertIcons.circle_cross_filled;
  yield put(openToast({sharedMessage, iconSource, iconColor: ruby50}));
}

/** Reloads the user's rights after each new access token, because the rights might have changed. */
function* fetchOwnProfiles({type, payload}: PayloadAction<unknown>): Generator {
  if (type === AUTH_SUCCESS || payload) yield put(actions.fetchProfilesV2.request());
}

/** Retries a failed request for the user's rights. Without them, the app hides the post button. */
function* retryOwnProfiles(): Generator {
  if ((yield* select(selectIsLoggedIn)) && (yield* select(selectAreOwnProfilesMissing))) {
    yield put(actions.fetchProfilesV2.request());
  }
}

/**
 * Reloads a post after a request that might have changed its number of comments. The app can't
 * calculate this number reliably. For example, a page that was loaded during the request might
 * already include the new comment.
 */
const refetchPostAfter = <A extends unknown[], P>(
  {SUCCESS, FAILURE}: RequestActions<A, P>,
  getPostId: (args: A) => string | undefined,
) =>
  takeEvery([SUCCESS, FAILURE], function* ({meta}: ResponseAction<A>): Generator {
    const postId = getPostId(meta.parameters);
    if (postId) yield put(actions.fetchPost.request(postId));
  });

const SUBMIT_FAILURE_TYPES = [actions.createComment.FAILURE, actions.createPost.FAILURE];

/**
 * Saves a post as a draft until the response arrives, because the editor is already empty.
 * Otherwise, the post would be lost if the app were closed or the user signed out.
 */
function* saveDraftWhileSending(submitAction: SubmitAction): Generator {
  const saveDraftAction = saveSubmittedPostAsDraft(submitAction);
  const {requestId} = submitAction.meta;
  yield put(saveSubmittedDraft(saveDraftAction.payload));
  // The response action has the same request ID as the submit action.
  const isFinished = (action: Action) =>
    action.type === UNAUTH ||
    (action.type !== submitAction.type &&
      (action as Partial<SubmitAction>).meta?.requestId === requestId);
  const {type} = yield* runEffect(take(isFinished));
  if (SUBMIT_FAILURE_TYPES.includes(type)) yield put(saveDraftAction);
  // After a sign-out, the draft stays saved.
  else if (type !== UNAUTH) yield put(deleteDraft(getUnsentDraftKey(requestId)));
}

export function* watchPosts(): Generator {
  yield takeEvery(
    [actions.createComment.REQUEST, actions.createPost.REQUEST],
    saveDraftWhileSending,
  );
  yield takeEvery(actions.createComment.FAILURE, showErrorToast, 'couldNotCreateComment');
  yield takeEvery(actions.createPost.FAILURE, showErrorToast, 'couldNotCreatePost');
  yield refetchPostAfter(actions.createComment, ([{id}]) => id);
  yield refetchPostAfter(actions.removeComment, ([postId]) => postId);
  yield refetchPostAfter(actions.changeCommentVisibilityStatus, ([{postId}]) => postId);
  yield refetchPostAfter(actions.reportPost, ([{postId}]) => postId);
  yield takeEvery([AUTH_SUCCESS, SET_ACCESS_TOKEN], fetchOwnProfiles);
  yield takeEvery([...RESUME_ACTIONS, actions.fetchPosts.SUCCESS], retryOwnProfiles);
}
