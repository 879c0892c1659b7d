import {weakMapMemoize} from '@reduxjs/toolkit';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
  type DataSelector,
} from '#/core/requests/selectors';
import * as requests from './requests';
import type {EntityLeaderboards, Ranking, RankingsPage} from './types';

const selectRequestedPages = createSelectEntityByRequest<RankingsPage | RankingsPage[]>();
const selectRankingsPages = createSelectEntityListByRequest<RankingsPage>();

export const useGetLeaderboardsAndRankingsByEntity = createUseLoadMoreRequestHook(
  requests.getLeaderboardsAndRankingsByEntity,
  selectRankingsPages,
);
export const useGetLeaderboardStanding = createUseLoadMoreRequestHook(
  requests.getLeaderboardStandings,
  selectRankingsPages,
);

/** With the last position of its match that goes on to the next round. */
export type MatchRanking = Ranking & {cutOff: number};

// The service answers with one page, or with a list of them.
const getMatchRankings = weakMapMemoize(
  (response: RankingsPage | RankingsPage[]): MatchRanking[] => {
    const rankingsPages = [response].flat();
    const cutOff = rankingsPages[0]?.leaderboard?.delimiter ?? 0;
    return rankingsPages
      .flatMap(({rankings}) => rankings ?? [])
      .map(ranking => ({...ranking, cutOff}));
  },
);

const selectMatchRankings: DataSelector<MatchRanking[]> = (slice, record) => {
  const response = selectRequestedPages(slice, record);
  return response && getMatchRankings(response);
};

/** Its data are the rankings themselves, so a full page of them asks for the next. */
export const useGetMatchRankingsForChampionship = createUseLoadMoreRequestHook(
  requests.getMatchRankingsForChampionship,
  selectMatchRankings,
);

export const useGetEntityLeaderboards = createUseRequestHook(
  requests.getEntityLeaderboards,
  createSelectEntityByRequest<EntityLeaderboards>(),
);

const selectRankingsPage = createSelectEntityByRequest<RankingsPage>();
const getPageRankings = weakMapMemoize((page: RankingsPage) => page.rankings ?? []);

export const useGetLeaderboardRankings = createUseRequestHook(
  requests.getLeaderboardRankings,
  selectRankingsPage,
);
/** Its data too are the rankings themselves. */
export const useGetLeaderboardRankingsWithLoadMore = createUseLoadMoreRequestHook(
  requests.getLeaderboardRankings,
  (slice, record) => {
    const page = selectRankingsPage(slice, record);
    return page && getPageRankings(page);
  },
);
