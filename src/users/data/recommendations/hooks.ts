import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {getRecommendedFriends} from './requests';
import type {RecommendedFriend} from './types';

export const useGetRecommendedFriends = createUseLoadMoreRequestHook(
  getRecommendedFriends,
  createSelectEntityListByRequest<RecommendedFriend>(),
);
