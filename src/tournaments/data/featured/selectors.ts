/*
 * Reads the featured tournaments from their slice of the store.
 */
import type {RootState} from '#/app/rootReducer';

export const selectFeaturedTournaments = (state: RootState) =>
  state.featuredRecommendations.entities;
