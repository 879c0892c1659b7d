/*
 * Defines the requests for rankings on top of the leaderboard API. They share one domain name,
 * which is also the name of the slice that stores their results.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from '../leaderboards/api';
import type {PageArgs, Ranking, RankingsPage} from '../leaderboards/types';

const DOMAIN = 'userLeaderboardRankings';

export const getUserLeaderboardRankings = createRequest(
  DOMAIN,
  'getUserLeaderboardRanking',
  extractPayload<api.UserRankingQuery, Ranking | null>(api.getUserLeaderboardRankingNext),
);

/**
 * The ids are separate arguments of the API call, while the limit and offset are sent as query
 * parameters.
 */
export const getUserLeaderboardRankingV2 = createRequest(
  DOMAIN,
  'getUserLeaderboardRankingV2',
  extractPayload<{entityId: string; teamId: string} & PageArgs, Ranking[]>(
    ({entityId, teamId, limit, offset}) =>
      api.getUserLeaderboardRankingV2(entityId, teamId, {params: {limit, offset}}),
  ),
);

/**
 * The total comes from the size of the leaderboard, since a page holds only some of its rankings.
 * It is undefined if the page is.
 */
export const getLeaderboardRankings = createRequest(
  DOMAIN,
  'getLeaderboardRankings',
  extractPayload<api.RankingQuery, RankingsPage | undefined>(api.getLeaderboardRanking),
  {totalCountSelector: page => page?.leaderboard?.size},
);

export const updateUserRank = createMutation(
  DOMAIN,
  'updateUserRank',
  ({leaderboardId, rank}: {leaderboardId: string; rank: Partial<Ranking>}) =>
    api.updateUserRank(leaderboardId, rank),
);
