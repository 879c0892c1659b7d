import type {RootState} from '#/app/rootReducer';
import type {SearchFilterType} from '#/core/memory/searchFilter';
import {getOwn} from '#/core/records';
import {getPageKey} from '#/core/requests/requestArgs';
import type {GameTournamentsFilter, TournamentMatchesFilter, TournamentsFilter} from './types';

// `params` is the filter that is applied to a list. If it is undefined, screens use
// `defaultFilter`. `stagedParams` is a filter that the player is still editing.
const makeFilterSelector =
  <F>(type: SearchFilterType, field: 'params' | 'stagedParams' | 'defaultFilter') =>
  (state: RootState) =>
    state.searchFilter.entity[type]?.[field] as F | undefined;

export const selectTournamentsSearchParams = makeFilterSelector<TournamentsFilter>(
  'tournaments',
  'params',
);
export const selectTournamentsStagedParams = makeFilterSelector<TournamentsFilter>(
  'tournaments',
  'stagedParams',
);
export const selectDefaultTournamentsSearchParams = makeFilterSelector<TournamentsFilter>(
  'tournaments',
  'defaultFilter',
);
export const selectGameTournamentsParams = makeFilterSelector<GameTournamentsFilter>(
  'gameTournaments',
  'params',
);
export const selectDefaultGameTournamentsParams = makeFilterSelector<GameTournamentsFilter>(
  'gameTournaments',
  'defaultFilter',
);
export const selectTournamentMatchesSearchParams = makeFilterSelector<TournamentMatchesFilter>(
  'tournamentMatches',
  'params',
);
export const selectDefaultTournamentMatchesSearchParams =
  makeFilterSelector<TournamentMatchesFilter>('tournamentMatches', 'defaultFilter');

/** Selects the first page of the search results for this filter. */
export const selectQuery = (state: RootState, filter?: TournamentsFilter) =>
  getOwn(state.tournamentSearches.entities, getPageKey(filter));
export const selectResults = (state: RootState, filter?: TournamentsFilter) =>
  selectQuery(state, filter)?.results;
export const selectTotalCount = (state: RootState, filter?: TournamentsFilter) =>
  selectQuery(state, filter)?.totalCount;
