import {createAction} from '@reduxjs/toolkit';
import {extractPayload} from '#/core/rest/extract';
import * as api from '#/users/data/search/api';
import {createSearch, createSearchDomain} from '#/users/data/search/searchDomain';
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
