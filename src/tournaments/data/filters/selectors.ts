import type {RootState} from '#/app/rootReducer';
import type {SearchFilterType} from '#/core/memory/searchFilter';
import type {GameTournamentsFilter, TournamentMatchesFilter, TournamentsFilter} from './types';

// A screen takes the filter in force when there is one, else the default.
const filter =
  <F>(type: SearchFilterType, field: 'params' | 'stagedParams' | 'defaultFilter') =>
  (state: RootState) =>
    state.searchFilter.entity[type]?.[field] as F | undefined;

export const selectTournamentsSearchParams = filter<TournamentsFilter>('tournaments', 'params');
export const selectTournamentsStagedParams = filter<TournamentsFilter>(
  'tournaments',
  'stagedParams',
);
export const selectDefaultTournamentsSearchParams = filter<TournamentsFilter>(
  'tournaments',
  'defaultFilter',
);
export const selectGameTournamentsParams = filter<GameTournamentsFilter>(
  'gameTournaments',
  'params',
);
export const selectDefaultGameTournamentsParams = filter<GameTournamentsFilter>(
  'gameTournaments',
  'defaultFilter',
);
export const selectTournamentMatchesSearchParams = filter<TournamentMatchesFilter>(
  'tournamentMatches',
  'params',
);
export const selectDefaultTournamentMatchesSearchParams = filter<TournamentMatchesFilter>(
  'tournamentMatches',
  'defaultFilter',
);
