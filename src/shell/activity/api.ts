/*
 * Wraps the HTTP calls for activities and unread counts under one base path. The functions return
 * the responses as they are, so callers unwrap `result` and handle its null.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ActivityListArgs, ActivityRecipientCount, ActivityResponse, Recipient} from './types';

const endpoint = zelvanApi.createEndpoint('/activity/v1');
const READ_STATUS = {status: 'read'};

export const activityApi = {
  getActivityList: (params: ActivityListArgs) =>
    endpoint.get<{result?: ActivityResponse[] | null}>('/activities', {params}),
  getActivityRecipientsCount: () =>
    endpoint.get<{result?: ActivityRecipientCount[] | null}>('/recipients/count'),
  markActivitiesAsRead: (params: Recipient) =>
    endpoint.patch<{result?: unknown} | undefined>('/activities', READ_STATUS, {params}),
  // The ID is encoded so that a slash in it, for example, can't change the path.
  markActivityAsRead: (id: string) =>
    endpoint.patch<ActivityResponse>(`/activities/${encodePathSegment(id)}`, READ_STATUS),
  markActivityTakeoverAsRead: () =>
    endpoint.patch<{payload: {id: string}}>('/takeover', READ_STATUS),
};
