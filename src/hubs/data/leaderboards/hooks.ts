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

/** A ranking in a match. `cutOff` is the last position that advances to the next round. */
export type MatchRanking = Ranking & {cutOff: number};

// The response contains either a single page or a list of pages.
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

/**
 * Returns a list of rankings instead of a `RankingsPage`, because the hook compares the list's
 * length with the page size to find out whether there is another page.
 */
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
/**
 * Returns a list of rankings instead of a `RankingsPage`, because the hook compares the list's
 * length with the page size to find out whether there is another page.
 */
export const useGetLeaderboardRankingsWithLoadMore = createUseLoadMoreRequestHook(
  requests.getLeaderboardRankings,
  (slice, record) => {
    const page = selectRankingsPage(slice, record);
    return page && getPageRankings(page);
  },
);
