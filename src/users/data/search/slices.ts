import {createAction} from '@reduxjs/toolkit';
import {isSafeKey} from '#/core/records';
import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import type {GlobalSearchQuery} from './api';
import {getGlobalSearchResults, getGlobalSearchResultsLegacy, searchPlayers} from './requests';
import {createSearchDomain} from './searchDomain';
import type {GlobalSearchResponse} from './types';

/**
 * Returns the query as a key for the store. Unsafe keys such as "constructor" get a prefix, because
 * players can search for these words, too.
 */
export const getGlobalSearchKey = (query: string): string =>
  isSafeKey(query) ? query : `\0${query}`;

const storeSearchResponse = storeOne<GlobalSearchResponse, GlobalSearchQuery>(
  (_, {query}) => query && getGlobalSearchKey(query),
);

export const globalSearchResults = createDomain(
  'globalSearchResults',
  createEntitiesState<GlobalSearchResponse>(),
)
  .addRequest(getGlobalSearchResults, {success: storeSearchResponse})
  .addRequest(getGlobalSearchResultsLegacy, {success: storeSearchResponse});

export const clearPlayerSearches = createAction('clearPlayerSearches');

export const playerSearches = createSearchDomain(searchPlayers, clearPlayerSearches);
