import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {need} from '#/core/requests/requestArgsHooks';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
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
  const isFollowing = useAppSelector(state => selectIsFollowing(state, {id}));
  const reading = useGetFollowship(() => ({id: need(id)}));
  const follow = useFollowRequest();
  const unfollow = useUnfollowRequest();
  return {
    /** Nothing until it is known. */
    isFollowing,
    reading,
    isLoading: follow.isLoading || unfollow.isLoading,
    toggle: () => (isFollowing ? unfollow : follow).dispatchRequest(() => ({userId: need(id)})),
  };
}
