import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractData} from '#/core/rest/extract';
import {activityApi} from './api';
import {type NormalizedActivities, normalizeActivities} from './normalizeActivities';
import type {ActivityListArgs, ActivityRecipientCount, Recipient, SentActivity} from './types';

const ACTIVITIES = 'activities_next';
const RECIPIENTS = 'activityRecipients';

export const getActivityList = createRequest(
  ACTIVITIES,
  'getActivityList',
  async (args: ActivityListArgs): Promise<NormalizedActivities> =>
    normalizeActivities((await activityApi.getActivityList(args)).data.result),
);

export const markActivityAsRead = createMutation(
  ACTIVITIES,
  'markActivityAsRead',
  extractData<{activityId: string}, SentActivity>(({activityId}) =>
    activityApi.markActivityAsRead(activityId),
  ),
);

export const markActivitiesAsRead = createMutation(
  ACTIVITIES,
  'markActivitiesAsRead',
  extractData<Recipient, unknown>(activityApi.markActivitiesAsRead),
);

export const getActivityRecipientsCount = createRequest(
  RECIPIENTS,
  'getActivityRecipientsCount',
  async (): Promise<ActivityRecipientCount[]> =>
    (await activityApi.getActivityRecipientsCount()).data.result ?? [],
);

export const markActivityTakeoverAsRead = createMutation(
  RECIPIENTS,
  'markActivityTakeoverAsRead',
  extractData<void, {payload: {id: string}}>(activityApi.markActivityTakeoverAsRead),
);
