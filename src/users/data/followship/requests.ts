/*
 * Turns the followship API calls into one request and two mutations of the same domain. The slice
 * handles their success actions, and the hooks dispatch them.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {Followship} from './types';

const DOMAIN = 'followship';

export const getFollowship = createRequest<{id: string}, Followship>(
  DOMAIN,
  'getFollowship',
  extractPayload(api.getFollowship),
);
export const followEntity = createMutation(
  DOMAIN,
  'followEntity',
  extractPayload(api.followEntity),
);
export const unfollowEntity = createMutation(
  DOMAIN,
  'unfollowEntity',
  extractPayload(api.unfollowEntity),
);
