/*
 * Offers the ranking requests and the points event as React hooks. Two selectors are shared: one
 * turns the result of a request into a list of rankings, and the other into a single ranking.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from '#/core/requests/createUsePaginatedRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import type {Ranking} from '../leaderboards/types';
import {leaderboardPointsUpdated} from './events';
import {
  getLeaderboardRankings,
  getUserLeaderboardRankings,
  getUserLeaderboardRankingV2,
  updateUserRank,
} from './requests';

/**
 * For requests whose result is a list of ids.
 */
const selectRequestedRankings = createSelectEntityListByRequest<Ranking>();

export const useGetLeaderboardRankings = createUseLoadMoreRequestHook(
  getLeaderboardRankings,
  selectRequestedRankings,
);
export const useGetUserLeaderboardRankingV2 = createUseLoadMoreRequestHook(
  getUserLeaderboardRankingV2,
  selectRequestedRankings,
);

/**
 * For requests whose result is the id of one ranking, or null if the user has none.
 */
const selectRequestedRanking = createSelectEntityByRequest<Ranking>();

/**
 * Despite the plural name, this request returns one ranking.
 */
export const useGetUserLeaderboardRankings = createUseRequestHook(
  getUserLeaderboardRankings,
  selectRequestedRanking,
);
/**
 * Uses the same request as `useGetLeaderboardRankings`, but for going from page to page instead of
 * loading more.
 */
export const useGetLeaderboardRankingsPaginated = createUsePaginatedRequestHook(
  getLeaderboardRankings,
  selectRequestedRankings,
);
export const useUpdateUserRank = createUseDispatchableRequestHook(
  updateUserRank,
  selectRequestedRanking,
);
export const useLeaderboardPointsUpdated = createUseSocketActionHook(leaderboardPointsUpdated);
