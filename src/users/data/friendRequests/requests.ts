/*
 * Defines the requests and mutations for friend requests on top of the API calls. The three
 * mutations go through `extractUsers`, so the reducers receive the IDs of the handled users in one
 * format.
 */
import type {AxiosResponse} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {FriendRequestResponse, HandledUsers} from './types';

const DOMAIN = 'friendRequests';

export const getFriendRequests = createRequest<api.FriendRequestsArgs, FriendRequestResponse[]>(
  DOMAIN,
  'getFriendRequests',
  extractPayload(api.getFriendRequests),
  {
    // Gives each page its own request record, because the offset and limit are part of the ID.
    hashArguments: ({userId, offset, limit}) => generateCustomId(userId, offset, limit),
    // Count the rows of the response, not the stored requests. Requests of deleted accounts aren't
    // stored, so a full page can look incomplete.
    hasMoreSelector: ({limit = api.FRIEND_REQUESTS_PAGE_SIZE}, response) =>
      (response?.length ?? 0) >= limit,
  },
);

/**
 * Uses its own domain, because the count is stored in a separate slice.
 */
export const getFriendRequestsCount = createRequest<
  {userId: string},
  {count?: number} | null | undefined
>('friendRequestsCount', 'getFriendRequestsCount', extractPayload(api.getFriendRequestsCount), {
  hashArguments: ({userId}) => userId,
});

/**
 * Falls back to an empty list if the response has no users. The reducers can therefore loop over
 * `payload.users` without a check, and such a response removes nothing.
 */
const extractUsers =
  <A>(callApi: (args: A) => Promise<AxiosResponse>) =>
  async (args: A): Promise<HandledUsers> => ({
    users: (await callApi(args)).data?.payload?.users ?? [],
  });

const createReplyMutation = (event: string, callApi: typeof api.acceptFriendRequests) =>
  createMutation<api.FriendRequestReply, HandledUsers>(DOMAIN, event, extractUsers(callApi), {
    // Identifies a reply by its senders, so that replies to different senders have separate
    // request records.
    hashArguments: ({requestIds}) => generateCustomId(...requestIds),
  });

export const acceptFriendRequests = createReplyMutation(
  'acceptFriendRequests',
  api.acceptFriendRequests,
);
export const rejectFriendRequests = createReplyMutation(
  'rejectFriendRequests',
  api.rejectFriendRequests,
);

export const createFriendRequest = createMutation<api.NewFriendRequests, HandledUsers>(
  DOMAIN,
  'createFriendRequest',
  extractUsers(api.createFriendRequests),
  {hashArguments: ({userIds}) => generateCustomId(...userIds)},
);
