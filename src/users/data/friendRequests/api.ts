/*
 * Calls the friend request endpoints: listing and counting a user's requests, answering them, and
 * sending new ones. The paths start with the ID of the acting user, while the other users' IDs go
 * into the body.
 */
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
  /** The senders' user IDs, because friend requests have no IDs of their own. */
  requestIds: string[];
}
export interface NewFriendRequests {
  currentUserId: string;
  userIds: string[];
  conversionPoint?: string;
}

/**
 * Also the default limit in `hasMoreSelector` and in the slice. They compare a page's length with
 * it to detect the last page, so it must match the limit that is sent.
 */
export const FRIEND_REQUESTS_PAGE_SIZE = 10;

/**
 * For the user ID `me`, this returns `me/requests`.
 */
const getRequestsPath = (userId: string) => `${encodePathSegment(userId)}/requests`;

export const getFriendRequests = ({
  userId,
  limit = FRIEND_REQUESTS_PAGE_SIZE,
  offset = 0,
}: FriendRequestsArgs) => users.get(getRequestsPath(userId), {params: {limit, offset}});
export const getFriendRequestsCount = ({userId}: {userId: string}) =>
  users.get(`${getRequestsPath(userId)}/count`);
export const acceptFriendRequests = ({userId, requestIds}: FriendRequestReply) =>
  users.put(getRequestsPath(userId), {action: 'accept', users: requestIds}, NO_RETRIES);
export const rejectFriendRequests = ({userId, requestIds}: FriendRequestReply) =>
  users.put(getRequestsPath(userId), {action: 'reject', users: requestIds}, NO_RETRIES);
export const createFriendRequests = ({
  currentUserId,
  userIds,
  conversionPoint,
}: NewFriendRequests) =>
  users.post(getRequestsPath(currentUserId), {users: userIds, conversionPoint});
