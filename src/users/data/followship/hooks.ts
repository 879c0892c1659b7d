import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {requireArg} from '#/core/requests/requestArgsHooks';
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

/** What a button needs that follows and unfollows. */
export function useFollowToggle(id?: string) {
  const storedIsFollowing = useAppSelector(state => selectIsFollowing(state, {id}));
  const followshipRequest = useGetFollowship(() => ({id: requireArg(id)}));
  const follow = useFollowRequest();
  const unfollow = useUnfollowRequest();
  // A service that has no such record has answered: nobody follows them yet.
  const isFollowing =
    storedIsFollowing ?? (isNotFound(followshipRequest.error) ? false : undefined);
  return {
    /** Nothing until it is known. */
    isFollowing,
    followshipRequest,
    isLoading: follow.isLoading || unfollow.isLoading,
    toggle: () =>
      (isFollowing ? unfollow : follow).dispatchRequest(() => ({userId: requireArg(id)})),
  };
}
