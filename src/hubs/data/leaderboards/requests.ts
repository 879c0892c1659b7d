/*
 * Wraps functions from `./api` as requests that return only the payload of the response. The first
 * argument of `createRequest` names the domain whose slice stores the result, so three of the
 * slices in `slices.ts` correspond to the names used here. Some requests take their filters in a
 * nested `params` object with `limit` and `offset` beside it, and flatten them before the call.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {EntityLeaderboards, EntityRef, PageArgs, RankingsPage} from './types';

export const getEntityLeaderboards = createRequest(
  'entityLeaderboards',
  'getEntityLeaderboards',
  extractPayload<EntityRef & PageArgs, EntityLeaderboards>(args => {
    // Both values become segments of the path, so this check runs before the call. It rejects
    // empty strings as well as missing values.
    if (!args.entityId || !args.entityType) throw new Error('entityId and entityType is required');
    return api.getEntityLeaderboards(args);
  }),
);

export const getLeaderboardRankings = createRequest(
  'leaderboardRankings',
  'getLeaderboardRankings',
  extractPayload<{params: api.RankingsQuery} & PageArgs, RankingsPage>(({params, limit, offset}) =>
    api.getLeaderboardRankings({...params, limit, offset}),
  ),
);

/**
 * The response is a list with one page for each leaderboard, which the slice stores under the
 * leaderboards' ids and not under a key made from the arguments.
 */
export const getLeaderboardsAndRankingsByEntity = createRequest(
  'leaderboardRankings',
  'getLeaderboardsAndRankingsByEntity',
  extractPayload<EntityRef & PageArgs, RankingsPage[]>(({entityType, entityId, limit, offset}) =>
    api.getLeaderboardsAndRankingsByEntity(entityType, entityId, {params: {limit, offset}}),
  ),
);

export const getGroupRankingsForChampionship = createRequest(
  'leaderboardRankings',
  'getGroupRankingsForChampionship',
  extractPayload<api.LeaderboardGroupRef & PageArgs, RankingsPage>(
    api.getGroupRankingsForChampionship,
  ),
);

export const getMatchRankingsForChampionship = createRequest(
  'leaderboardRankings',
  'getMatchRankingsForChampionship',
  extractPayload<{params: api.LeaderboardMatchRef} & PageArgs, RankingsPage>(
    ({params, limit, offset}) => api.getMatchRankingsForChampionship({...params, limit, offset}),
  ),
);

/**
 * Leaves out `segment`, because callers choose the page with `offset`: an `offset` of 2 is sent as
 * segment 2. `limit` is part of the type but isn't sent.
 */
type StandingsArgs = Omit<api.StandingsQuery, 'segment'> & PageArgs & {entityId: string};

/**
 * Loads one page of the standings. Unlike in other requests, `offset` is the number of the page and
 * not the number of rows before it. The service calls its pages "segments".
 */
export const getLeaderboardStandings = createRequest(
  'leaderboardStanding',
  'getLeaderboardStandings',
  extractPayload<StandingsArgs, RankingsPage[]>(({entityId, rounds, group, offset}) =>
    api.getLeaderboardStandings(entityId, {rounds, group, segment: offset}),
  ),
);
