/*
 * Defines two requests that call the same API function for a championship's results, one for the
 * whole list and one for a single page of it.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import type {WithChampionshipId} from '../championship/types';
import {type ResultsPageArgs, resultsApi} from './api';
import {getRawPlacements} from './mergeResults';

const DOMAIN = 'championshipResults';

export const getChampionshipResults = createRequest(
  DOMAIN,
  'getChampionshipResults',
  extractPayload<WithChampionshipId, unknown>(resultsApi.getChampionshipResults),
);

export const getPaginatedChampionshipResults = createRequest(
  DOMAIN,
  'getPaginatedChampionshipResults',
  extractPayload<ResultsPageArgs, unknown>(resultsApi.getChampionshipResults),
  {
    defaultOptions: {staleTime: 0},
    // With a limit of 20, a page of 20 raw placements means that there may be more, and a page of
    // 19 ends the list.
    hasMoreSelector: ({limit}, groups) => getRawPlacements(groups).length === limit,
  },
);
