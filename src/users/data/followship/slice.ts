import type {Draft} from '@reduxjs/toolkit';
import {getOwn, setOwn} from '#/core/records';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {getTargetId} from './api';
import {followEntity, getFollowship, unfollowEntity} from './requests';
import type {FollowChange, Followship} from './types';

interface FollowshipState extends EntitiesState<Followship>, ChangeTracking {
  /**
   * By profile ID: the user's last choice in this app. True means follow, and false means unfollow.
   * This choice overrides the loaded record until a newer response arrives.
   */
  userChoices: Record<string, boolean>;
}

function applyChoice({entities, userChoices}: Draft<FollowshipState>, id: string): void {
  const record = getOwn(entities, id);
  const following = getOwn(userChoices, id);
  // If the record already has the same `following` value, its followers count already includes the
  // user's choice.
  if (!record || following === undefined || record.following === following) return;
  const followersCount = Math.max(0, record.followersCount + (following ? 1 : -1));
  entities[id] = {...record, following, followersCount};
}

const makeStoreFollowing =
  (following: boolean) =>
  (state: Draft<FollowshipState>, {meta}: SucceededAction<FollowChange>) => {
    const id = getTargetId(meta.request.args);
    trackChange(state, id);
    setOwn(state.userChoices, id, following);
    applyChoice(state, id);
  };

const initialState: FollowshipState = {
  ...createEntitiesState(),
  ...createChangeTracking(),
  userChoices: {},
};

export const followship = createDomain('followship', initialState)
  .addRequest(getFollowship, {request: trackRequestStart})
  .addCase(getFollowship.success, (state, action) => {
    const {id} = action.meta.request.args;
    // If the user followed or unfollowed the profile after the request was sent, the response might
    // be outdated. Apply the user's choice to the loaded record.
    if (isResponseOutdated(state, action, id)) applyChoice(state, id);
    else delete state.userChoices[id];
  })
  .addRequest(followEntity, {success: makeStoreFollowing(true)})
  .addRequest(unfollowEntity, {success: makeStoreFollowing(false)});
