/*
 * Reads the stored global search responses and shapes them for the search screen. A response is
 * looked up by its query, under the same key that the slice used to store it. From there, one set
 * of selectors picks a single category, and another joins the categories that have results into
 * one object.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {getGlobalSearchKey} from './slices';
import type {SearchCategory, SearchResult} from './types';

/** The profile type of each category. The search screen shows the categories in this order. */
const PROFILE_TYPES = {
  hubs: 'hub',
  teams: 'team',
  tournaments: 'tournament',
  players: 'user',
  organizers: 'organizer',
} as const;

interface SearchSection {
  count?: number;
  data: SearchResult[];
  profileType: (typeof PROFILE_TYPES)[SearchCategory];
}

/**
 * Returns undefined until a response for exactly this query is stored. The selectors below pass
 * that on or treat it as no results.
 */
const selectSearchResponse = (state: RootState, query: string) =>
  getOwn(state.globalSearchResults.entities, getGlobalSearchKey(query));
const makeSelectCategory = (category: SearchCategory) => (state: RootState, query: string) =>
  selectSearchResponse(state, query)?.[category];

export const selectHubs = makeSelectCategory('hubs');
export const selectTeams = makeSelectCategory('teams');
export const selectTournaments = makeSelectCategory('tournaments');
export const selectPlayers = makeSelectCategory('players');
export const selectOrganizers = makeSelectCategory('organizers');

/** Creates a selector for the search results by category, without the empty categories. */
export const makeSelectSearchResults = () =>
  createSelector([selectSearchResponse], response => {
    const sections: Partial<Record<SearchCategory, SearchSection>> = {};
    // Adding the sections in the order of `PROFILE_TYPES` sets the order in which callers see
    // them, as objects keep the insertion order of such keys.
    for (const category of Object.keys(PROFILE_TYPES) as SearchCategory[]) {
      const {results: data, total_count: count} = response?.[category] ?? {};
      if (data?.length) sections[category] = {count, data, profileType: PROFILE_TYPES[category]};
    }
    return sections;
  });
