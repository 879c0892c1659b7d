import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {globalSearchKey} from './slices';
import type {SearchFamily, SearchResult} from './types';

/** In the order in which they are shown. */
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
  profileType: (typeof PROFILE_TYPES)[SearchFamily];
}

const selectAnswer = (state: RootState, query: string) =>
  getOwn(state.globalSearchResults.entities, globalSearchKey(query));
const family = (name: SearchFamily) => (state: RootState, query: string) =>
  selectAnswer(state, query)?.[name];

export const selectHubs = family('hubs');
export const selectTeams = family('teams');
export const selectTournaments = family('tournaments');
export const selectPlayers = family('players');
export const selectOrganizers = family('organizers');

/** The families in which something was found for this very query. */
export const makeSelectSearchResults = () =>
  createSelector([selectAnswer], answer => {
    const sections: Partial<Record<SearchFamily, SearchSection>> = {};
    for (const name of Object.keys(PROFILE_TYPES) as SearchFamily[]) {
      const {results: data, total_count: count} = answer?.[name] ?? {};
      if (data?.length) sections[name] = {count, data, profileType: PROFILE_TYPES[name]};
    }
    return sections;
  });
