import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {EntityLeaderboards, OfEntity, Page, RankingsPage} from './types';

export const getEntityLeaderboards = createRequest(
  'entityLeaderboards',
  'getEntityLeaderboards',
  extractPayload<OfEntity & Page, EntityLeaderboards>(args => {
    if (!args.entityId || !args.entityType) throw new Error('entityId and entityType is required');
    return api.getEntityLeaderboards(args);
  }),
);

export const getLeaderboardRankings = createRequest(
  'leaderboardRankings',
  'getLeaderboardRankings',
  extractPayload<{params: api.RankingsQuery} & Page, RankingsPage>(({params, limit, offset}) =>
    api.getLeaderboardRankings({...params, limit, offset}),
  ),
);

export const getLeaderboardsAndRankingsByEntity = createRequest(
  'leaderboardRankings',
  'getLeaderboardsAndRankingsByEntity',
  extractPayload<OfEntity & Page, RankingsPage[]>(({entityType, entityId, limit, offset}) =>
    api.getLeaderboardsAndRankingsByEntity(entityType, entityId, {params: {limit, offset}}),
  ),
);

export const getGroupRankingsForChampionship = createRequest(
  'leaderboardRankings',
  'getGroupRankingsForChampionship',
  extractPayload<api.OfGroup & Page, RankingsPage>(api.getGroupRankingsForChampionship),
);

export const getMatchRankingsForChampionship = createRequest(
  'leaderboardRankings',
  'getMatchRankingsForChampionship',
  extractPayload<{params: api.OfMatch} & Page, RankingsPage>(({params, limit, offset}) =>
    api.getMatchRankingsForChampionship({...params, limit, offset}),
  ),
);

type StandingsArgs = Omit<api.StandingsQuery, 'segment'> & Page & {entityId: string};

/** Its pages are the service's segments: `offset` is the number of one. */
export const getLeaderboardStandings = createRequest(
  'leaderboardStanding',
  'getLeaderboardStandings',
  extractPayload<StandingsArgs, RankingsPage[]>(({entityId, rounds, group, offset}) =>
    api.getLeaderboardStandings(entityId, {rounds, group, segment: offset}),
  ),
);
