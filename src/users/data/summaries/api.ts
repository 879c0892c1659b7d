/*
 * Fetches the summaries of several users with one call to either version of the service. The IDs
 * go in the body of a POST that only reads.
 */
import {READ_ONLY_POST} from '#/core/rest/client';
import zelvanApi from '#/core/rest/zelvanApi';

const v1 = zelvanApi.createEndpoint('/user-summary/v1');
const v2 = zelvanApi.createEndpoint('/user-summary/v2');

export const getUserSummaries = (ids: readonly string[]) => v1.post('/list', {ids}, READ_ONLY_POST);
export const getUserSummariesV2 = (ids: readonly string[]) =>
  v2.post('/list', {ids}, READ_ONLY_POST);
