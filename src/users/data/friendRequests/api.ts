import {NO_RETRIES} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

const users = zelvanApi.createEndpoint('/friend-requests/v1/users', {convertResponseKeys: true});

export interface FriendRequestsArgs {
  userId: string;
  limit?: number;
  offset?: number;
}
export interface FriendRequestReply {
  userId: string;
  /** The ids of the senders. */
  requestIds: string[];
}
export interface NewRequests {
  currentUserId: string;
  userIds: string[];
  conversionPoint?: string;
}

export const FRIEND_REQUESTS_PAGE_SIZE = 10;

const requestsOf = (userId: string) => `${encodePathSegment(userId)}/requests`;

export const list = ({userId, limit = FRIEND_REQUESTS_PAGE_SIZE, offset = 0}: FriendRequestsArgs) =>
  users.get(requestsOf(userId), {params: {limit, offset}});
export const count = ({userId}: {userId: string}) => users.get(`${requestsOf(userId)}/count`);
export const accept = ({userId, requestIds}: FriendRequestReply) =>
  users.put(requestsOf(userId), {action: 'accept', users: requestIds}, NO_RETRIES);
export const reject = ({userId, requestIds}: FriendRequestReply) =>
  users.put(requestsOf(userId), {action: 'reject', users: requestIds}, NO_RETRIES);
export const createFriendRequests = ({currentUserId, userIds, conversionPoint}: NewRequests) =>
  users.post(requestsOf(currentUserId), {users: userIds, conversionPoint});
