import {createAction} from '@reduxjs/toolkit';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from '#/core/requests/createUsePaginatedRequestHook';
import {extractPayload} from '#/core/rest/extract';
import * as api from '#/users/data/search/api';
import {createSearch, createSearchDomain, selectResults} from '#/users/data/search/searchDomain';
import type {SearchPage, TextSearch} from '#/users/data/search/types';

export const searchOrganizers = createSearch(
  'organizerSearches',
  'searchOrganizers',
  extractPayload<TextSearch, SearchPage>(({query, params, ...page}) =>
    api.searchOrganizers(query, params, page),
  ),
);

export const clearOrganizerSearches = createAction('clearOrganizerSearches');

export const organizerSearches = createSearchDomain(searchOrganizers, clearOrganizerSearches);

export const useSearchOrganizers = createUseLoadMoreRequestHook(searchOrganizers, selectResults);
export const usePaginatedSearchOrganizers = createUsePaginatedRequestHook(
  searchOrganizers,
  selectResults,
);
