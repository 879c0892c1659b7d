/*
 * Stores recommended friends and followships by ID. They have separate domains, so a user who is
 * recommended in both lists has two records, and neither overwrites the other.
 */
import {storeList} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {getRecommendedFollowships, getRecommendedFriends} from './requests';
import type {RecommendedFollowship, RecommendedFriend} from './types';

export const recommendedFriends = createDomain(
  'recommendedFriends',
  createEntitiesState<RecommendedFriend>(),
).addRequest(getRecommendedFriends, {success: storeList('id')});

export const recommendedFollowships = createDomain(
  'recommendedFollowships',
  createEntitiesState<RecommendedFollowship>(),
).addRequest(getRecommendedFollowships, {success: storeList('id')});
