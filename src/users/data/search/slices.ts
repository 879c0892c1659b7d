import {createAction} from '@reduxjs/toolkit';
import {isSafeKey} from '#/core/records';
import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import type {GlobalSearch} from './api';
import {getGlobalSearchResults, getGlobalSearchResultsLegacy, searchPlayers} from './requests';
import {createSearchDomain} from './searchDomain';
import type {GlobalSearchAnswer} from './types';

/** The query itself. "constructor" can't be a key, and is still a word that somebody may look for. */
export const globalSearchKey = (query: string): string => (isSafeKey(query) ? query : `\0${query}`);

const storeAnswer = storeOne<GlobalSearchAnswer, GlobalSearch>(
  (_, {query}) => query && globalSearchKey(query),
);

export const globalSearchResults = createDomain(
  'globalSearchResults',
  createEntitiesState<GlobalSearchAnswer>(),
)
  .addRequest(getGlobalSearchResults, {success: storeAnswer})
  .addRequest(getGlobalSearchResultsLegacy, {success: storeAnswer});

export const clearPlayerSearches = createAction('clearPlayerSearches');

export const playerSearches = createSearchDomain(searchPlayers, clearPlayerSearches);
