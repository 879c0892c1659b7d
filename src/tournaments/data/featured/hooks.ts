/*
 * Builds the hook that requests featured recommendations and selects the tournaments listed for
 * that request, with support for loading more.
 */
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {getFeaturedRecommendations} from './requests';
import type {FeaturedTournament} from './types';

export const useGetFeaturedRecommendations = createUseLoadMoreRequestHook(
  getFeaturedRecommendations,
  createSelectEntityListByRequest<FeaturedTournament>(),
);
