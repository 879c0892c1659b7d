/*
 * Defines the requests whose actions the activity and recipient reducers handle. Each one calls
 * `activityApi` and reduces the response to the payload that reducers expect, so null lists and
 * nested profiles are dealt with before anything reaches the store.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractData} from '#/core/rest/extract';
import {activityApi} from './api';
import {type NormalizedActivities, normalizeActivities} from './normalizeActivities';
import type {ActivityListArgs, ActivityRecipientCount, ActivityResponse, Recipient} from './types';

/**
 * These names have to match those of the domains that store the results, such as
 * `createDomain('activityRecipients')`.
 */
const ACTIVITIES_DOMAIN = 'activities_next';
const RECIPIENTS_DOMAIN = 'activityRecipients';

export const getActivityList = createRequest(
  ACTIVITIES_DOMAIN,
  'getActivityList',
  async (args: ActivityListArgs): Promise<NormalizedActivities> =>
    normalizeActivities((await activityApi.getActivityList(args)).data.result),
);

/**
 * The payload is the updated activity. `recipientsSlice` uses its `recipient` to find the count to
 * reduce by one.
 */
export const markActivityAsRead = createMutation(
  ACTIVITIES_DOMAIN,
  'markActivityAsRead',
  extractData<{activityId: string}, ActivityResponse>(({activityId}) =>
    activityApi.markActivityAsRead(activityId),
  ),
);

/**
 * The recipients slice also handles this mutation, and finds the count to reset by the request's
 * arguments.
 */
export const markActivitiesAsRead = createMutation(
  ACTIVITIES_DOMAIN,
  'markActivitiesAsRead',
  extractData<Recipient, unknown>(activityApi.markActivitiesAsRead),
);

export const getActivityRecipientsCount = createRequest(
  RECIPIENTS_DOMAIN,
  'getActivityRecipientsCount',
  async (): Promise<ActivityRecipientCount[]> =>
    (await activityApi.getActivityRecipientsCount()).data.result ?? [],
);

export const markActivityTakeoverAsRead = createMutation(
  RECIPIENTS_DOMAIN,
  'markActivityTakeoverAsRead',
  extractData<void, {payload: {id: string}}>(activityApi.markActivityTakeoverAsRead),
);
