import {createAction} from '@reduxjs/toolkit';
import {extractPayload} from '#/core/rest/extract';
import {searchTeams} from '#/users/data/search/api';
import {createSearch, createSearchDomain} from '#/users/data/search/searchDomain';
import type {Paging, SearchPage} from '#/users/data/search/types';

export const getTeamSearches = createSearch(
  'teamSearches',
  'getTeamSearches',
  extractPayload<Paging & {query?: string}, SearchPage>(searchTeams),
);

export const clearTeamSearches = createAction('clearTeamSearches');

export const teamSearches = createSearchDomain(getTeamSearches, clearTeamSearches);
