/*
 * Turns the API calls for user summaries into requests that resolve to the response's payload, a
 * record of summaries by user ID.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {UserSummary, UserSummaryV2} from './types';

export const getUserSummaries = createRequest<readonly string[], Record<string, UserSummary>>(
  'userSummaries_next',
  'getUserSummaries',
  extractPayload(api.getUserSummaries),
);

/**
 * Has the same event name as the first version, so only the domain tells the two apart.
 */
export const getUserSummariesV2 = createRequest<readonly string[], Record<string, UserSummaryV2>>(
  'userSummaries_next_v2',
  'getUserSummaries',
  extractPayload(api.getUserSummariesV2),
);
