import {storeList} from '#/core/requests/cases';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import {getRecommendedFriends} from './requests';
import type {RecommendedFriend} from './types';

export const recommendedFriends = createDomain(
  'recommendedFriends',
  emptyEntities<RecommendedFriend>(),
).addRequest(getRecommendedFriends, {success: storeList('id')});
