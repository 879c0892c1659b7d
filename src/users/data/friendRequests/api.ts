import {ONCE} from '#/core/rest/client';
import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

const users = zelvanApi.createEndpoint('/friend-requests/v1/users', {convertResponseKeys: true});

export interface Page {
  userId: string;
  limit?: number;
  offset?: number;
}
export interface Answer {
  userId: string;
  /** The ids of the senders. */
  requestIds: string[];
}
export interface NewRequests {
  currentUserId: string;
  userIds: string[];
  conversionPoint?: string;
}

export const PAGE_SIZE = 10;

const requestsOf = (userId: string) => `${pathSegment(userId)}/requests`;

export const list = ({userId, limit = PAGE_SIZE, offset = 0}: Page) =>
  users.get(requestsOf(userId), {params: {limit, offset}});
export const count = ({userId}: {userId: string}) => users.get(`${requestsOf(userId)}/count`);
export const accept = ({userId, requestIds}: Answer) =>
  users.put(requestsOf(userId), {action: 'accept', users: requestIds}, ONCE);
export const reject = ({userId, requestIds}: Answer) =>
  users.put(requestsOf(userId), {action: 'reject', users: requestIds}, ONCE);
export const create = ({currentUserId, userIds, conversionPoint}: NewRequests) =>
  users.post(requestsOf(currentUserId), {users: userIds, conversionPoint});
