import type {Draft} from '@reduxjs/toolkit';
import {getOwn, setOwn} from '#/core/records';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {targetOf} from './api';
import {followEntity, getFollowship, unfollowEntity} from './requests';
import type {FollowChange, Followship} from './types';

interface FollowshipState extends EntitiesState<Followship> {
  /** What the user has chosen since a record was last asked for. The answer may not know it yet. */
  chosen: Record<string, boolean>;
}

function applyChoice({entities, chosen}: Draft<FollowshipState>, id: string): void {
  const record = getOwn(entities, id);
  const following = getOwn(chosen, id);
  // A record that was read meanwhile has counted the change already.
  if (!record || following === undefined || record.following === following) return;
  const followersCount = Math.max(0, record.followersCount + (following ? 1 : -1));
  entities[id] = {...record, following, followersCount};
}

const choose =
  (following: boolean) =>
  (state: Draft<FollowshipState>, {meta}: SucceededAction<FollowChange>) => {
    const id = targetOf(meta.request.args);
    setOwn(state.chosen, id, following);
    applyChoice(state, id);
  };

const initialState: FollowshipState = {...emptyEntities(), chosen: {}};

export const followship = createDomain('followship', initialState)
  .addRequest(getFollowship, {
    request(state, {meta}) {
      delete state.chosen[meta.request.args.id];
    },
  })
  .addCase(getFollowship.success, (state, {meta}) => applyChoice(state, meta.request.args.id))
  .addRequest(followEntity, {success: choose(true)})
  .addRequest(unfollowEntity, {success: choose(false)});
