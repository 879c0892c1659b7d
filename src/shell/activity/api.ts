import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ActivityListArgs, ActivityRecipientCount, Recipient, SentActivity} from './types';

const endpoint = zelvanApi.createEndpoint('/activity/v1');
const READ = {status: 'read'};

export const activityApi = {
  getActivityList: (params: ActivityListArgs) =>
    endpoint.get<{result?: SentActivity[] | null}>('/activities', {params}),
  getActivityRecipientsCount: () =>
    endpoint.get<{result?: ActivityRecipientCount[] | null}>('/recipients/count'),
  markActivitiesAsRead: (params: Recipient) =>
    endpoint.patch<{result?: unknown} | undefined>('/activities', READ, {params}),
  markActivityAsRead: (id: string) =>
    endpoint.patch<SentActivity>(`/activities/${encodePathSegment(id)}`, READ),
  markActivityTakeoverAsRead: () => endpoint.patch<{payload: {id: string}}>('/takeover', READ),
};
