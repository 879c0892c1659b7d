/*
 * Provides hooks that load recommendations page by page. Each selector lists the entities that
 * belong to the hook's request, so the type argument must match what that request's domain stores.
 */
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {getRecommendedFollowships, getRecommendedFriends} from './requests';
import type {RecommendedFollowship, RecommendedFriend} from './types';

export const useGetRecommendedFriends = createUseLoadMoreRequestHook(
  getRecommendedFriends,
  createSelectEntityListByRequest<RecommendedFriend>(),
);

export const useGetRecommendedFollowships = createUseLoadMoreRequestHook(
  getRecommendedFollowships,
  createSelectEntityListByRequest<RecommendedFollowship>(),
);
