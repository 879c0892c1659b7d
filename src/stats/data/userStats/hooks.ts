/*
 * Provides the hooks that load a user's stats in a game or the lifetime stats of a match's
 * players, each paired with a selector for the stored result.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import type {UserStats} from '../types';
import {getUserGameLifetimeStats, getUserGameStats} from './requests';

/**
 * Shared by the two hooks below, which run the same request.
 */
const selectStats = createSelectEntityByRequest<UserStats>();

export const useGetUserGameStats = createUseRequestHook(getUserGameStats, selectStats);
export const useDispatchableGetUserGameStats = createUseDispatchableRequestHook(
  getUserGameStats,
  selectStats,
);
/**
 * One request covers several players, so this hook selects a list of entities instead of a single
 * one.
 */
export const useGetUserGameLifetimeStats = createUseRequestHook(
  getUserGameLifetimeStats,
  createSelectEntityListByRequest<UserStats>(),
);
