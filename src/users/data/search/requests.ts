/*
 * Defines the requests for the global search and the player search.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import {createSearchRequest} from './searchDomain';
import type {GlobalSearchResponse, SearchPage, TextSearchArgs} from './types';

/**
 * Both versions share a domain, so `event` must differ to keep their request records apart. A
 * `staleTime` of 0 leaves no period in which a stored response counts as fresh.
 */
const createGlobalSearchRequest = (event: string, search: typeof api.getSearch) =>
  createRequest(
    'globalSearchResults',
    event,
    extractPayload<api.GlobalSearchQuery, GlobalSearchResponse>(search),
    {defaultOptions: {staleTime: 0}},
  );

export const getGlobalSearchResults = createGlobalSearchRequest(
  'getGlobalSearchResults',
  api.getSearch,
);
export const getGlobalSearchResultsLegacy = createGlobalSearchRequest(
  'getGlobalSearchResultsLegacy',
  api.getSearchLegacy,
);

/**
 * Whatever isn't `query` or `params` is passed on as the page: {query: 'fox', limit: 20, offset:
 * 20} gives the page {limit: 20, offset: 20}.
 */
export const searchPlayers = createSearchRequest(
  'playerSearches',
  'searchPlayers',
  extractPayload<TextSearchArgs, SearchPage>(({query, params, ...page}) =>
    api.searchPlayers(query, params, page),
  ),
);
