/*
 * Defines the paged requests for recommendations. The first argument is the name of the domain
 * that stores the response, and the list is expected under `results`, which may be missing.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import type {PageArgs} from '../search/types';
import * as api from './api';
import type {RecommendedFollowship, RecommendedFriend} from './types';

export const getRecommendedFriends = createRequest(
  'recommendedFriends',
  'getRecommendedFriends',
  extractPayload<PageArgs, {results?: RecommendedFriend[]}>(api.getRecommendedFriends),
);

export const getRecommendedFollowships = createRequest(
  'recommendedFollowships',
  'getRecommendedFollowships',
  extractPayload<PageArgs, {results?: RecommendedFollowship[]}>(api.getRecommendedFollowships),
);
