/*
 * Defines request, success and failure actions for the same API calls that `requests.ts` wraps,
 * but identified by plain action type strings. Each `createApiModule` call combines three action
 * types with an API function and a function that converts the response body.
 */
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {activityApi} from './api';
import {normalizeActivities} from './normalizeActivities';

export const ACTIVITY_LIST_CHUNK_LIMIT = 20;

export const FETCH_ACTIVITY_RECIPIENTS_COUNT_SUCCESS = 'FETCH_ACTIVITY_RECIPIENTS_COUNT_SUCCESS';
export const FETCH_ACTIVITY_LIST_SUCCESS = 'FETCH_ACTIVITY_LIST_SUCCESS';

/**
 * A null `result` becomes an empty list, so that consumers can iterate over the payload.
 */
export const {
  request: fetchActivityRecipientsCountRequest,
  success: fetchActivityRecipientsCountSuccess,
  failure: fetchActivityRecipientsCountFailure,
} = createApiModule(
  'FETCH_ACTIVITY_RECIPIENTS_COUNT_REQUEST',
  FETCH_ACTIVITY_RECIPIENTS_COUNT_SUCCESS,
  'FETCH_ACTIVITY_RECIPIENTS_COUNT_FAILURE',
  activityApi.getActivityRecipientsCount,
  ({result}) => result ?? [],
);

/**
 * The payload has the same normalized shape as that of `getActivityList`: entities by ID, and the
 * IDs in the order of the response.
 */
export const {
  request: fetchActivityListRequest,
  success: fetchActivityListSuccess,
  failure: fetchActivityListFailure,
} = createApiModule(
  'FETCH_ACTIVITY_LIST_REQUEST',
  FETCH_ACTIVITY_LIST_SUCCESS,
  'FETCH_ACTIVITY_LIST_FAILURE',
  activityApi.getActivityList,
  ({result}) => normalizeActivities(result),
);

/**
 * The response may have no body, hence the optional access to `result`.
 */
export const {
  request: markActivitiesAsReadRequest,
  success: markActivitiesAsReadSuccess,
  failure: markActivitiesAsReadFailure,
} = createApiModule(
  'MARK_ACTIVITIES_AS_READ_REQUEST',
  'MARK_ACTIVITIES_AS_READ_SUCCESS',
  'MARK_ACTIVITIES_AS_READ_FAILURE',
  activityApi.markActivitiesAsRead,
  data => data?.result,
);

export const {
  request: markActivityAsReadRequest,
  success: markActivityAsReadSuccess,
  failure: markActivityAsReadFailure,
} = createApiModule(
  'MARK_ACTIVITY_AS_READ_REQUEST',
  'MARK_ACTIVITY_AS_READ_SUCCESS',
  'MARK_ACTIVITY_AS_READ_FAILURE',
  activityApi.markActivityAsRead,
  data => data,
);
