/*
 * Connects the search requests to hooks. Both versions of the global search store their responses
 * in the same domain, so one selector serves both. The hooks for players share a request and a
 * selector and differ only in how the component drives the request: by loading more, by page or by
 * dispatching it.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from '#/core/requests/createUsePaginatedRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {getGlobalSearchResults, getGlobalSearchResultsLegacy, searchPlayers} from './requests';
import {selectResults} from './searchDomain';
import type {GlobalSearchResponse} from './types';

/**
 * The entity here is the whole response with all its categories, not a single search result.
 */
const selectGlobalSearchResponse = createSelectEntityByRequest<GlobalSearchResponse>();

export const useGlobalSearch = createUseRequestHook(
  getGlobalSearchResults,
  selectGlobalSearchResponse,
);
export const useGlobalSearchLegacy = createUseRequestHook(
  getGlobalSearchResultsLegacy,
  selectGlobalSearchResponse,
);

export const useSearchPlayers = createUseLoadMoreRequestHook(searchPlayers, selectResults);
export const usePaginatedSearchPlayers = createUsePaginatedRequestHook(
  searchPlayers,
  selectResults,
);
export const useDispatchableSearchPlayers = createUseDispatchableRequestHook(
  searchPlayers,
  selectResults,
);
