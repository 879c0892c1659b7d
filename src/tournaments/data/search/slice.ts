import {createAction} from '@reduxjs/toolkit';
import {getPageKey} from '#/core/requests/requestArgs';
import {createSearchDomain} from '#/users/data/search/searchDomain';
import {
  getNextParticipantCount,
  PARTICIPANT_COUNT_ACTIONS,
  unwrapSubscription,
} from '../subscriptions/events';
import {searchTournaments} from './requests';
import type {TournamentSearch} from './types';

export const clearTournamentSearches = createAction('clearTournamentSearches');

/**
 * Returns the key under which a page of results is stored. The key of a first page contains only
 * the filter, so that screens can find the page without knowing the page size.
 */
const getSearchKey = (search: TournamentSearch) =>
  getPageKey(search.offset === 0 ? search.params : search);

export const tournamentSearches = createSearchDomain(
  searchTournaments,
  clearTournamentSearches,
  getSearchKey,
).addCase(PARTICIPANT_COUNT_ACTIONS, (state, action) => {
  const id = unwrapSubscription(action.payload)?.championship?.id;
  if (!id) return;
  for (const {results} of Object.values(state.entities)) {
    const tournament = Array.isArray(results) && results.find(result => result?.id === id);
    if (!tournament || tournament.number_of_players_joined === undefined) continue;
    tournament.number_of_players_joined = getNextParticipantCount(
      action,
      tournament.number_of_players_joined,
    );
  }
});
