import zelvanApi from '#/core/rest/zelvanApi';
import {path} from '../championship/api';
import type {WithChampionshipId} from '../championship/types';

const results = zelvanApi.createEndpoint('/championships-results/v1/championship');

/** `limit` and `offset` count placements, so a group may span pages. */
export type ResultsPage = WithChampionshipId & {limit?: number; offset?: number};

export const resultsApi = {
  getChampionshipResults: ({championshipId, ...params}: ResultsPage) =>
    results.get(path(championshipId, 'results'), {params}),
};
