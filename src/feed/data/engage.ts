import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectIsFetching} from '#/core/legacyRequests/selectors';
import {selectCurrentUserHasLiked, selectCurrentUserHasReposted} from './selectors';
import {deleteEngagement, deleteRepostRequest, engagement, repostRequest} from './socialActions';
import type {Engagement} from './types';

/** What a press on the heart sends; nothing while the last press is under way. */
export function chooseLike(state: RootState, entity: Engagement['entity']) {
  const requestId = `like_${entity.id}`;
  if (selectIsFetching(state, requestId)) return undefined;
  const {request} = selectCurrentUserHasLiked(state, {postId: entity.id})
    ? deleteEngagement
    : engagement;
  return withRequestId(request)(requestId, {entity, action: {type: 'like'}});
}

export function chooseRepost(state: RootState, postId: string): UnknownAction | undefined {
  const id = selectCurrentUserId(state);
  if (!id) return undefined;
  const request = selectCurrentUserHasReposted(state, {postId})
    ? deleteRepostRequest
    : repostRequest;
  return request({postId, repostProfile: {id, type: 'user'}});
}
