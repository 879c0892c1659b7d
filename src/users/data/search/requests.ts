import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import {createSearch} from './searchDomain';
import type {GlobalSearchAnswer, SearchPage, TextSearch} from './types';

const createGlobalSearch = (event: string, search: typeof api.getSearch) =>
  createRequest(
    'globalSearchResults',
    event,
    extractPayload<api.GlobalSearch, GlobalSearchAnswer>(search),
    {defaultOptions: {staleTime: 0}},
  );

export const getGlobalSearchResults = createGlobalSearch('getGlobalSearchResults', api.getSearch);
export const getGlobalSearchResultsLegacy = createGlobalSearch(
  'getGlobalSearchResultsLegacy',
  api.getSearchLegacy,
);

export const searchPlayers = createSearch(
  'playerSearches',
  'searchPlayers',
  extractPayload<TextSearch, SearchPage>(({query, params, ...page}) =>
    api.searchPlayers(query, params, page),
  ),
);
