import type {RootState} from '#/app/rootReducer';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {followEntity, unfollowEntity} from './requests';

export const selectFollowships = (state: RootState) => state.followship.entities;
export const selectFollowship = makeEntitySelector('followship', 'id');

const field = makeRecordPropSelector(selectFollowship);

export const selectIsFollowing = field('following');
export const selectFollowersCount = field('followersCount');

export const selectFollowUserRequest = createSelectRequestByArgs(followEntity);
export const selectUnfollowUserRequest = createSelectRequestByArgs(unfollowEntity);
