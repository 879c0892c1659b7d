/*
 * Turns the stored repost status into the opposite request, which the caller has to dispatch.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectCurrentUserHasReposted} from './selectors';
import {deleteRepostRequest, repostRequest} from './socialActions';

export function chooseRepost(state: RootState, postId: string): UnknownAction | undefined {
  const id = selectCurrentUserId(state);
  // A state without a user gives undefined, since the request needs an id for repostProfile.
  if (!id) return undefined;
  const request = selectCurrentUserHasReposted(state, {postId})
    ? deleteRepostRequest
    : repostRequest;
  return request({postId, repostProfile: {id, type: 'user'}});
}
