/*
 * Defines the request for featured recommendations, which extracts the payload from the API's
 * response. The payload's `results` may be missing.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {type FeaturedQuery, getRecommendationsFeatured} from '#/users/data/recommendations/api';
import type {FeaturedTournament} from './types';

export const getFeaturedRecommendations = createRequest(
  'featuredRecommendations',
  'getFeaturedRecommendations',
  extractPayload<FeaturedQuery, {results?: FeaturedTournament[]}>(getRecommendationsFeatured),
);
