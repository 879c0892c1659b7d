import zelvanApi from '#/core/rest/zelvanApi';
import {buildPath} from '../championship/api';
import type {WithChampionshipId} from '../championship/types';

const results = zelvanApi.createEndpoint('/championships-results/v1/championship');

/** `limit` and `offset` count placements, not groups. So a group can span several pages. */
export type ResultsPageArgs = WithChampionshipId & {limit?: number; offset?: number};

export const resultsApi = {
  getChampionshipResults: ({championshipId, ...params}: ResultsPageArgs) =>
    results.get(buildPath(championshipId, 'results'), {params}),
};
