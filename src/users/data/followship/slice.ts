import type {Draft} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {targetOf} from './api';
import {followEntity, getFollowship, unfollowEntity} from './requests';
import type {FollowChange, Followship} from './types';

const setFollowing =
  (following: boolean) =>
  (state: Draft<EntitiesState<Followship>>, {meta}: SucceededAction<FollowChange>) => {
    const record = getOwn(state.entities, targetOf(meta.request.args));
    // A record that was read meanwhile has counted the change already.
    if (!record || record.following === following) return;
    record.following = following;
    record.followersCount = Math.max(0, record.followersCount + (following ? 1 : -1));
  };

export const followship = createDomain('followship', emptyEntities<Followship>())
  .addRequest(getFollowship)
  .addRequest(followEntity, {success: setFollowing(true)})
  .addRequest(unfollowEntity, {success: setFollowing(false)});
