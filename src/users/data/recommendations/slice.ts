import {storeList} from '#/core/requests/cases';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import {getRecommendedFollowships, getRecommendedFriends} from './requests';
import type {RecommendedFollowship, RecommendedFriend} from './types';

export const recommendedFriends = createDomain(
  'recommendedFriends',
  emptyEntities<RecommendedFriend>(),
).addRequest(getRecommendedFriends, {success: storeList('id')});

export const recommendedFollowships = createDomain(
  'recommendedFollowships',
  emptyEntities<RecommendedFollowship>(),
).addRequest(getRecommendedFollowships, {success: storeList('id')});
