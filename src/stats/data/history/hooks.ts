import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import type {MatchHistory} from '../types';
import {
  getMatchHistory,
  getMatchHistoryByCompetition,
  getMatchHistoryByGameIds,
} from './userRequests';

const list = createSelectEntityListByRequest<MatchHistory>();

export const useGetMatchHistory = createUseLoadMoreRequestHook(getMatchHistory, list);
export const useGetMatchHistoryByGameIds = createUseLoadMoreRequestHook(
  getMatchHistoryByGameIds,
  list,
);
export const useGetMatchHistoryByCompetition = createUseLoadMoreRequestHook(
  getMatchHistoryByCompetition,
  list,
);
