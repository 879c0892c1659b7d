import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import type {WithChampionshipId} from '../championship/types';
import {type ResultsPage, resultsApi} from './api';
import {listPlaces} from './mergeResults';

const DOMAIN = 'championshipResults';

export const getChampionshipResults = createRequest(
  DOMAIN,
  'getChampionshipResults',
  extractPayload<WithChampionshipId, unknown>(resultsApi.getChampionshipResults),
);

export const getPaginatedChampionshipResults = createRequest(
  DOMAIN,
  'getPaginatedChampionshipResults',
  extractPayload<ResultsPage, unknown>(resultsApi.getChampionshipResults),
  {
    defaultOptions: {staleTime: 0},
    hasMoreSelector: ({limit}, groups) => listPlaces(groups).length === limit,
  },
);
