import type {Draft} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {storeOne} from '#/core/requests/caseReducers';
import {trackChange} from '#/core/requests/changeTracking';
import {createDomain, createEntitiesState, storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {getTargetId} from './api';
import {followEntity, getFollowship, unfollowEntity} from './requests';
import type {FollowChange, Followship} from './types';

/** Returns the record after the user has followed or unfollowed its profile. */
function setFollowing(record: Followship, following: boolean): Followship {
  const {followersCount} = record;
  // If the record already has this value, its followers count already includes the user's choice.
  if (record.following === following || followersCount === undefined) return {...record, following};
  return {...record, following, followersCount: Math.max(0, followersCount + (following ? 1 : -1))};
}

const makeStoreFollowing =
  (following: boolean) =>
  (state: Draft<EntitiesState<Followship>>, {meta}: SucceededAction<FollowChange>) => {
    const id = getTargetId(meta.request.args);
    trackChange(state, id);
    const record = getOwn(state.entities, id);
    // If the record couldn't be loaded, store only the user's choice.
    storeEntity(state, id, record ? setFollowing(record, following) : {id, following});
  };

export const followship = createDomain('followship', createEntitiesState<Followship>())
  .addRequest(getFollowship, {
    success: storeOne('id', (state, id, record, isOutdated) => {
      const stored = getOwn(state.entities, id);
      // An outdated response might not include the user's last choice.
      storeEntity(
        state,
        id,
        isOutdated && stored ? setFollowing(record, stored.following) : record,
      );
    }),
  })
  .addRequest(followEntity, {success: makeStoreFollowing(true)})
  .addRequest(unfollowEntity, {success: makeStoreFollowing(false)});
