import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from '#/core/requests/createUsePaginatedRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {getGlobalSearchResults, getGlobalSearchResultsLegacy, searchPlayers} from './requests';
import {selectResults} from './searchDomain';
import type {GlobalSearchAnswer} from './types';

const answer = createSelectEntityByRequest<GlobalSearchAnswer>();

export const useGlobalSearch = createUseRequestHook(getGlobalSearchResults, answer);
export const useGlobalSearchLegacy = createUseRequestHook(getGlobalSearchResultsLegacy, answer);

export const useSearchPlayers = createUseLoadMoreRequestHook(searchPlayers, selectResults);
export const usePaginatedSearchPlayers = createUsePaginatedRequestHook(
  searchPlayers,
  selectResults,
);
export const useDispatchableSearchPlayers = createUseDispatchableRequestHook(
  searchPlayers,
  selectResults,
);
