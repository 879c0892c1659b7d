/*
 * Connects components to the followship requests and store. `useFollowToggle` combines the hooks:
 * it loads the followship, derives the current state from the store or from a 404, and dispatches
 * the opposite change.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {isNotFound} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {followEntity, getFollowship, unfollowEntity} from './requests';
import {selectIsFollowing} from './selectors';
import type {Followship} from './types';

const selectFollowshipByRequest = createSelectEntityByRequest<Followship>();

export const useGetFollowship = createUseRequestHook(getFollowship, selectFollowshipByRequest);
export const useFollowRequest = createUseDispatchableRequestHook(
  followEntity,
  selectFollowshipByRequest,
);
export const useUnfollowRequest = createUseDispatchableRequestHook(
  unfollowEntity,
  selectFollowshipByRequest,
);

/** Returns whether the user follows a profile, and a function that toggles this. */
export function useFollowToggle(id?: string) {
  // Takes precedence over the 404 below. After a first follow, the slice stores `following: true`,
  // which must win even if the earlier request still has its error.
  const storedIsFollowing = useAppSelector(state => selectIsFollowing(state, {id}));
  const followshipRequest = useGetFollowship(() => ({id: skipIfMissing(id)}));
  const follow = useFollowRequest();
  const unfollow = useUnfollowRequest();
  // The server responds with a 404 if the user has never followed this profile.
  const isFollowing =
    storedIsFollowing ?? (isNotFound(followshipRequest.error) ? false : undefined);
  return {
    /** Undefined until the server has responded. */
    isFollowing,
    followshipRequest,
    isLoading: follow.isLoading || unfollow.isLoading,
    // While `isFollowing` is undefined, this sends a follow request. The profile's ID is passed as
    // `userId`, which `getTargetId` uses when there is no `entityId`.
    toggle: () =>
      (isFollowing ? unfollow : follow).dispatchRequest(() => ({userId: skipIfMissing(id)})),
  };
}
