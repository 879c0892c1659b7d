/*
 * Provides hooks for loading a user's matches and for the socket event that updates them. Both
 * request hooks use `getUserMatches` and differ in the selector that reads the result from the
 * store: one is made for an entity, the other for a list.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {userMatchesUpdated} from './events';
import {getUserMatches} from './requests';
import type {UserMatch} from './types';

export const useGetUserMatches = createUseDispatchableRequestHook(
  getUserMatches,
  createSelectEntityByRequest<UserMatch>(),
);
export const useGetUserMatchesRequest = createUseRequestHook(
  getUserMatches,
  createSelectEntityListByRequest<UserMatch>(),
);
export const useUserMatchUpdated = createUseSocketActionHook(userMatchesUpdated);
