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

const onePage = createSelectEntityByRequest<RankingsPage | RankingsPage[]>();
const pages = createSelectEntityListByRequest<RankingsPage>();

export const useGetLeaderboardsAndRankingsByEntity = createUseLoadMoreRequestHook(
  requests.getLeaderboardsAndRankingsByEntity,
  pages,
);
export const useGetLeaderboardStanding = createUseLoadMoreRequestHook(
  requests.getLeaderboardStandings,
  pages,
);

/** With the last position of its match that goes on to the next round. */
export type MatchRanking = Ranking & {cutOff: number};

// The service answers with one page, or with a list of them.
const rankingsOf = weakMapMemoize((answer: RankingsPage | RankingsPage[]): MatchRanking[] => {
  const all = [answer].flat();
  const cutOff = all[0]?.leaderboard?.delimiter ?? 0;
  return all.flatMap(({rankings}) => rankings ?? []).map(ranking => ({...ranking, cutOff}));
});

const matchRankings: DataSelector<MatchRanking[]> = (slice, record) => {
  const answer = onePage(slice, record);
  return answer && rankingsOf(answer);
};

/** Its data are the rankings themselves, so a full page of them asks for the next. */
export const useGetMatchRankingsForChampionship = createUseLoadMoreRequestHook(
  requests.getMatchRankingsForChampionship,
  matchRankings,
);

export const useGetEntityLeaderboards = createUseRequestHook(
  requests.getEntityLeaderboards,
  createSelectEntityByRequest<EntityLeaderboards>(),
);

const rankingsPage = createSelectEntityByRequest<RankingsPage>();
const asList = weakMapMemoize((page: RankingsPage) => page.rankings ?? []);

export const useGetLeaderboardRankings = createUseRequestHook(
  requests.getLeaderboardRankings,
  rankingsPage,
);
/** Its data too are the rankings themselves. */
export const useGetLeaderboardRankingsWithLoadMore = createUseLoadMoreRequestHook(
  requests.getLeaderboardRankings,
  (slice, record) => {
    const page = rankingsPage(slice, record);
    return page && asList(page);
  },
);
