/*
 * Provides hooks that load match histories page by page: for a player, for chosen games and for a
 * competition.
 */
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import type {MatchHistory} from '../types';
import {
  getMatchHistory,
  getMatchHistoryByCompetition,
  getMatchHistoryByGameIds,
} from './userRequests';

/**
 * One selector serves all three hooks, because each of these requests yields a list of matches.
 */
const selectMatches = createSelectEntityListByRequest<MatchHistory>();

export const useGetMatchHistory = createUseLoadMoreRequestHook(getMatchHistory, selectMatches);
export const useGetMatchHistoryByGameIds = createUseLoadMoreRequestHook(
  getMatchHistoryByGameIds,
  selectMatches,
);
export const useGetMatchHistoryByCompetition = createUseLoadMoreRequestHook(
  getMatchHistoryByCompetition,
  selectMatches,
);
