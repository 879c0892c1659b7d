import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {isNotFound} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {followEntity, getFollowship, unfollowEntity} from './requests';
import {selectIsFollowing} from './selectors';
import type {Followship} from './types';

const record = createSelectEntityByRequest<Followship>();

export const useGetFollowship = createUseRequestHook(getFollowship, record);
export const useFollowRequest = createUseDispatchableRequestHook(followEntity, record);
export const useUnfollowRequest = createUseDispatchableRequestHook(unfollowEntity, record);

/** What a button needs that follows and unfollows. */
export function useFollowToggle(id?: string) {
  const known = useAppSelector(state => selectIsFollowing(state, {id}));
  const reading = useGetFollowship(() => ({id: requireArg(id)}));
  const follow = useFollowRequest();
  const unfollow = useUnfollowRequest();
  // A service that has no such record has answered: nobody follows them yet.
  const isFollowing = known ?? (isNotFound(reading.error) ? false : undefined);
  return {
    /** Nothing until it is known. */
    isFollowing,
    reading,
    isLoading: follow.isLoading || unfollow.isLoading,
    toggle: () =>
      (isFollowing ? unfollow : follow).dispatchRequest(() => ({userId: requireArg(id)})),
  };
}
