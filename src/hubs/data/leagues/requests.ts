/*
 * Defines the request that loads a user's leagues for the `userLeagues` domain and unwraps the
 * payload.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {UserLeague} from './types';

export const getUserLeagues = createRequest(
  'userLeagues',
  'getUserLeagues',
  extractPayload<{userId: string}, UserLeague[]>(({userId}) => api.getUserLeagues(userId)),
);
