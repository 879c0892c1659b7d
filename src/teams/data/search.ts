/*
 * Sets up the search for teams: one paged request, an action to clear it, a search domain built
 * from both, and hooks that run the request. The API call and the search helpers are shared with
 * the search for users.
 */
import {createAction} from '@reduxjs/toolkit';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from '#/core/requests/createUsePaginatedRequestHook';
import {extractPayload} from '#/core/rest/extract';
import {searchTeams} from '#/users/data/search/api';
import {
  createSearchDomain,
  createSearchRequest,
  selectResults,
  selectSearchPage,
} from '#/users/data/search/searchDomain';
import type {PageArgs, SearchPage} from '#/users/data/search/types';

export const getTeamSearches = createSearchRequest(
  'teamSearches',
  'getTeamSearches',
  extractPayload<PageArgs & {query?: string}, SearchPage>(searchTeams),
);

export const clearTeamSearches = createAction('clearTeamSearches');

/**
 * Gets the same request that the hooks below run, so the domain and the hooks work on the same
 * searches.
 */
export const teamSearches = createSearchDomain(getTeamSearches, clearTeamSearches);

export const useLoadMoreSearchTeamResults = createUseLoadMoreRequestHook(
  getTeamSearches,
  selectResults,
);
export const usePaginatedSearchTeamResults = createUsePaginatedRequestHook(
  getTeamSearches,
  selectResults,
);
export const useDispatchableSearchTeamsResults = createUseDispatchableRequestHook(
  getTeamSearches,
  selectResults,
);
/**
 * Differs from the previous hook only in the selector: this one selects the search page, the other
 * one the results.
 */
export const useDispatchableSearchTeams = createUseDispatchableRequestHook(
  getTeamSearches,
  selectSearchPage,
);
