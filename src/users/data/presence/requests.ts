/*
 * Defines the presence requests, which the slice of the same domain handles. The requests for
 * users share a cache time.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {GamePresence, UserPresence} from './types';

/**
 * The time is in milliseconds: 60_000 / 1000 = 60 seconds.
 */
const CACHE_FOR_A_MINUTE = {defaultOptions: {staleTime: 60_000}};

export const getUserPresence = createRequest(
  'userPresence',
  'getUserPresence',
  extractPayload<{userIds: string[]}, UserPresence[]>(api.getUserPresence),
  CACHE_FOR_A_MINUTE,
);
export const getPresence = createRequest(
  'userPresence',
  'getPresence',
  extractPayload<object, UserPresence[]>(api.getPresence),
  CACHE_FOR_A_MINUTE,
);
/**
 * Sets no `staleTime`, so the default of `createRequest` applies.
 */
export const count = createRequest(
  'userPresence',
  'count',
  extractPayload<void, GamePresence[]>(api.count),
);
