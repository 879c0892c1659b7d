import type {CallOptions} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {
  EntityRef,
  EntityType,
  Leaderboard,
  LeaderboardChoice,
  LeaderboardRankingType,
  PageArgs,
  Ranking,
} from './types';

const service = zelvanApi.createEndpoint('/leaderboard');
const camelized = zelvanApi.createEndpoint('/leaderboard', {convertResponseKeys: true});
const standings = zelvanApi.createEndpoint('/leaderboard/v1/standings');

type OneOrMany = string | readonly string[];

interface WithLeaderboardId {
  leaderboardId: string;
}

interface Listing extends EntityRef, PageArgs {
  status?: OneOrMany;
  sort?: string;
}

const path =
  (start: string) =>
  (...ids: (string | number)[]) =>
    [start, ...ids.map(encodePathSegment)].join('/');
const leaderboard = path('/v1/leaderboard');
const source = path('/v1/leaderboard/source');
const rankingV1 = path('/v1/ranking');
const rankingV2 = path('/v2/ranking');

const joined = (values?: OneOrMany) => values && [values].flat().join(',');
/** Here a list is its field once for each value: game=a&game=b. */
const REPEATED = {paramsSerializer: {indexes: null}};

// Finding leaderboards

export const getEntityLeaderboards = ({entityType, entityId, limit}: EntityRef & PageArgs) =>
  service.get(leaderboard(entityType, entityId, 'all'), {params: {limit}});
export const getLeaderboard = (id: string) => service.get(leaderboard(id));
export const getLeaderboardsByEntity = (
  entityType: EntityType,
  entityId: string,
  status?: OneOrMany,
  {params, ...config}: CallOptions = {},
) =>
  service.get(leaderboard(entityType, entityId), {
    ...config,
    params: {...params, status: joined(status), rankingType: joined(params?.rankingType)},
  });
export const getLeaderboardsByEntityId = ({
  entityType,
  entityId,
  status,
  limit,
  offset,
  type,
}: Listing & {type?: string}) =>
  service.get(leaderboard(entityType, entityId), {
    params: {limit, offset, status: joined(status), type},
  });
export const getHubLeaderboardsByEntityApi = ({status, ...query}: Listing) =>
  service.get(leaderboard(query.entityType, query.entityId), {
    params: {status: joined(status), ...query},
  });

export function getLeaderboards(
  entityType: EntityType,
  type?: string,
  status?: string,
  config: CallOptions = {},
) {
  const {games, regions, organizerIds, rankingType, ...query} = config.params ?? {};
  return service.get(leaderboard(), {
    ...config,
    ...REPEATED,
    params: {
      ...query,
      entityType,
      type,
      status,
      game: games,
      region: regions,
      organizerIds,
      rankingType,
    },
  });
}

interface OrganizersListing extends PageArgs {
  organizerIds?: OneOrMany;
  status?: OneOrMany;
  type?: string;
  subtype?: string;
  entityType?: EntityType;
  country?: string;
}

export const getLeaderboardsByOrganizerIds = ({
  organizerIds,
  status,
  ...query
}: OrganizersListing) =>
  service.get(leaderboard(), {
    params: {...query, organizerIds: joined(organizerIds), status: joined(status)},
  });
export const getHomePageFeaturedBrandedEvent = (
  entityType: EntityType,
  type: string,
  subtype: string,
  status: readonly string[],
  country?: string,
) =>
  service.get(leaderboard(), {...REPEATED, params: {entityType, type, subtype, country, status}});
export const getLeaderboardsBySourceEntity = ({
  sourceEntityType,
  sourceEntityId,
  status,
  ...query
}: Partial<Listing> & {sourceEntityType: string; sourceEntityId: string}) =>
  service.get(source(sourceEntityType, sourceEntityId), {
    params: {status: joined(status), ...query},
  });
export const getAllLeaderboardsBySourceEntity = ({
  entityType,
  entityId,
  limit,
}: EntityRef & PageArgs) => service.get(source(entityType, entityId, 'all'), {params: {limit}});
export const getAllClanLeaderboards = (entityType: EntityType, entityId: string) =>
  camelized.get(source(entityType, entityId, 'all'));

// Administration

type Pin = WithLeaderboardId & {pinned: boolean};

export const createLeaderboard = (record: Partial<Leaderboard>, config?: CallOptions) =>
  service.post(leaderboard(), record, config);
export const cloneLeaderboard = (id: string, record: Partial<Leaderboard>, config?: CallOptions) =>
  service.post(leaderboard(id, 'clone'), record, config);
export const updateLeaderboard = (record: Leaderboard) =>
  service.put(leaderboard(record.id), record);
export const deleteLeaderboard = (id: string) => service.delete(leaderboard(id));
export const pinLeaderboard = ({leaderboardId, pinned}: Pin) =>
  service.post(leaderboard(leaderboardId, 'pin'), {pinned});
export const pinLeaderboardCamel = ({leaderboardId, pinned}: Pin) =>
  camelized.post(leaderboard(leaderboardId, 'pin'), {pinned});
export const followLeaderboard = ({leaderboardId}: WithLeaderboardId) =>
  service.post(leaderboard(leaderboardId, 'follow'));
export const unfollowLeaderboard = ({leaderboardId}: WithLeaderboardId) =>
  service.post(leaderboard(leaderboardId, 'unfollow'));
export const getConfiguration = ({gameId}: {gameId: string}) =>
  service.get(`/v1/configuration/${encodePathSegment(gameId)}`);

// Rankings

export type RankingsQuery = LeaderboardChoice & {userId?: string};
export type UserRankingQuery = LeaderboardChoice & {
  userId: string;
  rankingType?: LeaderboardRankingType;
};
export type RankingQuery = WithLeaderboardId & PageArgs & {size?: number};

export interface LeaderboardGroupRef {
  entityId: string;
  group: number;
}

export interface LeaderboardMatchRef extends LeaderboardGroupRef {
  round: number;
  placement: number;
}

export const getLeaderboardRankings = ({
  entityType,
  entityId,
  ...params
}: RankingsQuery & PageArgs) => service.get(rankingV1(entityType, entityId), {params});
export const getUserLeaderboardRanking = (
  entityType: EntityType,
  entityId: string,
  userId: string,
  leaderboardId?: string,
  config: CallOptions = {},
) =>
  service.get(rankingV1(entityType, entityId, userId), {
    ...config,
    params: {...config.params, leaderboardId},
  });
export const getUserLeaderboardRankingNext = ({
  entityType,
  entityId,
  userId,
  ...params
}: UserRankingQuery) => service.get(rankingV1(entityType, entityId, userId), {params});
/** Unlike the others it resolves with the ranking itself. */
export const updateUserRank = async (leaderboardId: string, rank: Partial<Ranking>) =>
  (await service.put<{payload?: Ranking}>(rankingV1(leaderboardId), rank)).data?.payload;
export const getLeaderboardRanking = ({leaderboardId, ...params}: RankingQuery) =>
  service.get(rankingV2(leaderboardId), {params});
export const getLeaderboardsAndRankingsByEntity = (
  entityType: EntityType,
  entityId: string,
  config?: CallOptions,
) => service.get(rankingV2(entityType, entityId), config);
export const getGroupRankingsForChampionship = ({
  entityId,
  group,
  limit,
  offset,
}: LeaderboardGroupRef & PageArgs) =>
  service.get(rankingV2('championship', entityId, 'group', group), {params: {limit, offset}});
export const getMatchRankingsForChampionship = ({
  entityId,
  group,
  round,
  placement,
  limit,
  offset,
}: LeaderboardMatchRef & PageArgs) =>
  service.get(rankingV2('championship', entityId, group, round, placement), {
    params: {limit, offset},
  });
export const getUserLeaderboardRankingV2 = (
  championshipId: string,
  teamOrUserId: string,
  config?: CallOptions,
) => service.get(rankingV2('championship', championshipId, teamOrUserId), config);

export interface StandingsQuery {
  rounds: readonly number[];
  group?: number;
  /** Counts from 1. */
  segment?: number;
}

export const getLeaderboardStandings = (
  championshipId: string,
  {rounds, group = 1, segment}: StandingsQuery,
) =>
  standings.get(encodePathSegment(championshipId), {
    params: {round: rounds.join(','), group, segment},
  });
