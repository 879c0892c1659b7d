import type {AxiosResponse} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {Handled, SentRequest} from './types';

const DOMAIN = 'friendRequests';

export const getFriendRequests = createRequest<api.FriendRequestsArgs, SentRequest[]>(
  DOMAIN,
  'getFriendRequests',
  extractPayload(api.list),
  {
    hashArguments: ({userId, offset, limit}) => generateCustomId(userId, offset, limit),
    // Deleted accounts leave requests behind that can't be shown: a short list may still go on.
    hasMoreSelector: ({limit = api.FRIEND_REQUESTS_PAGE_SIZE}, sent) =>
      (sent?.length ?? 0) >= limit,
  },
);

export const getFriendRequestsCount = createRequest<
  {userId: string},
  {count?: number} | null | undefined
>('friendRequestsCount', 'getFriendRequestsCount', extractPayload(api.count), {
  hashArguments: ({userId}) => userId,
});

const extractUsers =
  <A>(call: (args: A) => Promise<AxiosResponse>) =>
  async (args: A): Promise<Handled> => ({users: (await call(args)).data?.payload?.users ?? []});

const answerWith = (event: string, call: typeof api.accept) =>
  createMutation<api.FriendRequestReply, Handled>(DOMAIN, event, extractUsers(call), {
    hashArguments: ({requestIds}) => generateCustomId(...requestIds),
  });

export const acceptFriendRequests = answerWith('acceptFriendRequests', api.accept);
export const rejectFriendRequests = answerWith('rejectFriendRequests', api.reject);

export const createFriendRequest = createMutation<api.NewRequests, Handled>(
  DOMAIN,
  'createFriendRequest',
  extractUsers(api.createFriendRequests),
  {hashArguments: ({userIds}) => generateCustomId(...userIds)},
);
