import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import type {Paging} from '../search/types';
import * as api from './api';
import type {RecommendedFollowship, RecommendedFriend} from './types';

export const getRecommendedFriends = createRequest(
  'recommendedFriends',
  'getRecommendedFriends',
  extractPayload<Paging, {results?: RecommendedFriend[]}>(api.getRecommendedFriends),
);

export const getRecommendedFollowships = createRequest(
  'recommendedFollowships',
  'getRecommendedFollowships',
  extractPayload<Paging, {results?: RecommendedFollowship[]}>(api.getRecommendedFollowships),
);
