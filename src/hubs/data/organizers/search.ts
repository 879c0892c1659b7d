/*
 * Connects the organizer search to the store. Searching and clearing are separate actions that
 * both go into the `organizerSearches` domain. The two hooks run the same request and read its
 * results with the same selector, so they differ only in how they go through the pages.
 */
import {createAction} from '@reduxjs/toolkit';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from '#/core/requests/createUsePaginatedRequestHook';
import {extractPayload} from '#/core/rest/extract';
import * as api from '#/users/data/search/api';
import {
  createSearchDomain,
  createSearchRequest,
  selectResults,
} from '#/users/data/search/searchDomain';
import type {SearchPage, TextSearchArgs} from '#/users/data/search/types';

/**
 * `query` and `params` are taken out of the arguments, and whatever remains is passed on as the
 * page.
 */
export const searchOrganizers = createSearchRequest(
  'organizerSearches',
  'searchOrganizers',
  extractPayload<TextSearchArgs, SearchPage>(({query, params, ...page}) =>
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
