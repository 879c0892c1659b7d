/*
 * Provides the hook that runs the `getUserLeagues` request and selects its stored list of leagues.
 */
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {getUserLeagues} from './requests';
import type {UserLeague} from './types';

export const useGetUserLeagues = createUseRequestHook(
  getUserLeagues,
  createSelectEntityByRequest<UserLeague[]>(),
);
