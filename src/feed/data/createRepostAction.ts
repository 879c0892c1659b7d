/*
 * Builds, without dispatching it, the request that flips the current user's repost of a post,
 * judged by the state passed in.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectCurrentUserHasReposted} from './selectors';
import {deleteRepostRequest, repostRequest} from './socialActions';

export function createRepostAction(state: RootState, postId: string): UnknownAction | undefined {
  const userId = selectCurrentUserId(state);
  // Without a user there is no repostProfile to send, so callers must handle undefined.
  if (!userId) return undefined;
  const createAction = selectCurrentUserHasReposted(state, {postId})
    ? deleteRepostRequest
    : repostRequest;
  return createAction({postId, repostProfile: {id: userId, type: 'user'}});
}
