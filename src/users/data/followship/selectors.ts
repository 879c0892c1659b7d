/*
 * Reads followships and the state of follow and unfollow requests from the store. The selectors
 * for single fields build on `selectFollowship`, which looks up a record by its ID.
 */
import type {RootState} from '#/app/rootReducer';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {followEntity, unfollowEntity} from './requests';

export const selectFollowships = (state: RootState) => state.followship.entities;
export const selectFollowship = makeEntitySelector('followship', 'id');

/** Whether the signed-in user follows this profile, or undefined if that isn't known yet. */
export const selectIsFollowing = (state: RootState, {id}: {id?: string}): boolean | undefined =>
  selectFollowship(state, {id})?.following;
/**
 * Can be undefined even if `selectIsFollowing` returns a value, because a choice can be stored
 * without a count.
 */
export const selectFollowersCount = makeRecordPropSelector(selectFollowship)('followersCount');

export const selectFollowUserRequest = createSelectRequestByArgs(followEntity);
export const selectUnfollowUserRequest = createSelectRequestByArgs(unfollowEntity);
