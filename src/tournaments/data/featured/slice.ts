/*
 * Stores featured tournaments by ID and updates their participant counts when subscription actions
 * arrive.
 */
import {getOwn} from '#/core/records';
import {storeList} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {
  getNextParticipantCount,
  PARTICIPANT_COUNT_ACTIONS,
  unwrapSubscription,
} from '../subscriptions/events';
import {getFeaturedRecommendations} from './requests';
import type {FeaturedTournament} from './types';

export const featuredRecommendations = createDomain(
  'featuredRecommendations',
  createEntitiesState<FeaturedTournament>(),
)
  .addRequest(getFeaturedRecommendations, {success: storeList('id')})
  .addCase(PARTICIPANT_COUNT_ACTIONS, (state, action) => {
    const featured = getOwn(state.entities, unwrapSubscription(action.payload)?.championship?.id);
    // Skips tournaments that aren't stored or have no count to update. A count of null isn't
    // skipped and is passed on to `getNextParticipantCount`.
    if (featured?.number_of_members === undefined) return;
    featured.number_of_members = getNextParticipantCount(action, featured.number_of_members);
  });
