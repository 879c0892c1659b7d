import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import type {Paging} from '../search/types';
import * as api from './api';
import type {RecommendedFriend} from './types';

export const getRecommendedFriends = createRequest(
  'recommendedFriends',
  'getRecommendedFriends',
  extractPayload<Paging, {results?: RecommendedFriend[]}>(api.getRecommendedFriends),
);
