import {createAction} from '@reduxjs/toolkit';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';

export const SearchFilterType = {
  tournaments: 'tournaments',
  tournamentMatches: 'tournamentMatches',
  gameTournaments: 'gameTournaments',
} as const;
export type SearchFilterType = (typeof SearchFilterType)[keyof typeof SearchFilterType];

/** Filter settings. Each screen defines its own format. */
export type Filters = Record<string, unknown> | string;

interface FilterRecord {
  defaultFilter?: Filters;
  /** The filter that is applied to the list. */
  params?: Filters;
  /** A filter that is being edited and isn't applied yet. */
  stagedParams?: Filters;
}

interface FilterChange {
  type: SearchFilterType;
  filters?: Filters;
}

export const setFilter = createAction<FilterChange>('setFilter');
export const stageFilter = createAction<FilterChange>('stageFilter');
export const setDefaultFilter = createAction<FilterChange>('setDefaultFilter');
/** Applies the staged filter of the tournament search. */
export const applyFilter = createAction('applyFilter');
/** Resets the staged filter of the tournament search to the default filter. */
export const resetFilter = createAction('resetFilter');

const initialFilters: Record<SearchFilterType, FilterRecord> = {
  tournaments: {defaultFilter: {}},
  tournamentMatches: {defaultFilter: {}},
  gameTournaments: {defaultFilter: 'upcoming'},
};

/** Filters for the lists of tournaments and of their matches. */
export const searchFilter = createDomain('searchFilter', createSingletonState(initialFilters), {
  disableDefaultFailureHandler: true,
})
  .addCase(setFilter, ({entity}, {payload: {type, filters}}) => {
    if (entity[type]) entity[type].params = filters;
  })
  .addCase(stageFilter, ({entity}, {payload: {type, filters}}) => {
    if (entity[type]) entity[type].stagedParams = filters;
  })
  .addCase(setDefaultFilter, ({entity}, {payload: {type, filters}}) => {
    if (!entity[type]) return;
    entity[type] = {defaultFilter: filters, params: filters, stagedParams: filters};
  })
  .addCase(applyFilter, ({entity: {tournaments}}) => {
    tournaments.params = tournaments.stagedParams;
  })
  .addCase(resetFilter, ({entity: {tournaments}}) => {
    tournaments.stagedParams = tournaments.defaultFilter;
  });
