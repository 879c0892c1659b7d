import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import type {Ranking} from '../leaderboards/types';
import {getLeaderboardRankings, getUserLeaderboardRankingV2} from './requests';

const list = createSelectEntityListByRequest<Ranking>();

export const useGetLeaderboardRankings = createUseLoadMoreRequestHook(getLeaderboardRankings, list);
export const useGetUserLeaderboardRankingV2 = createUseRequestHook(
  getUserLeaderboardRankingV2,
  list,
);
