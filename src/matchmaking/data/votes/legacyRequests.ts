/*
 * Wraps the calls for a vote and its history in separate sets of request, success and failure
 * actions. The `matchDemocracies` reducer doesn't handle these actions. `payload` is optional in
 * both responses, so the extracted data can be undefined.
 */
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {matchDemocracyApi} from './api';

export const {
  request: fetchDemocracyRequest,
  success: fetchDemocracySuccess,
  failure: fetchDemocracyFailure,
} = createApiModule(
  'FETCH_DEMOCRACY_REQUEST',
  'FETCH_DEMOCRACY_SUCCESS',
  'FETCH_DEMOCRACY_FAILURE',
  matchDemocracyApi.getMatchDemocracy,
  data => data.payload,
);

export const {
  request: fetchMatchDemocracyHistoryRequest,
  success: fetchMatchDemocracyHistorySuccess,
  failure: fetchMatchDemocracyHistoryFailure,
} = createApiModule(
  'FETCH_MATCH_DEMOCRACY_HISTORY_REQUEST',
  'FETCH_MATCH_DEMOCRACY_HISTORY_SUCCESS',
  'FETCH_MATCH_DEMOCRACY_HISTORY_FAILURE',
  matchDemocracyApi.getMatchDemocracyHistory,
  data => data.payload,
);
