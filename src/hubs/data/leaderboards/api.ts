/*
 * Builds the HTTP calls for leaderboards, rankings and standings on three endpoints of
 * `zelvanApi`. The functions turn their arguments into a path and query parameters, and differ
 * mainly in which arguments go where and in how lists are written. The module keeps no state of
 * its own. The requests in `requests.ts` call some of these functions and unwrap the payload of
 * the response.
 */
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
/**
 * Has the same base path as `service`, but converts the keys of responses to camel case. The
 * `Leaderboard` type uses snake case keys such as `entity_id`, so it doesn't describe these
 * responses.
 */
const camelized = zelvanApi.createEndpoint('/leaderboard', {convertResponseKeys: true});
const standings = zelvanApi.createEndpoint('/leaderboard/v1/standings');

type OneOrMany = string | readonly string[];

interface WithLeaderboardId {
  leaderboardId: string;
}

interface LeaderboardsQuery extends EntityRef, PageArgs {
  status?: OneOrMany;
  sort?: string;
}

/**
 * Each id passes through `encodePathSegment` before the join, so pass raw ids and not encoded
 * ones. For example, `getLeaderboardPath('hub', 'h1', 'all')` gives `/v1/leaderboard/hub/h1/all`,
 * and without ids only `/v1/leaderboard` remains.
 */
const createPathBuilder =
  (start: string) =>
  (...ids: (string | number)[]) =>
    [start, ...ids.map(encodePathSegment)].join('/');
const getLeaderboardPath = createPathBuilder('/v1/leaderboard');
const getSourcePath = createPathBuilder('/v1/leaderboard/source');
const getRankingPathV1 = createPathBuilder('/v1/ranking');
const getRankingPathV2 = createPathBuilder('/v2/ranking');

/**
 * Writes a list as one comma-separated value: `['a', 'b']` becomes `a,b`, and a single string
 * stays as it is. Undefined stays undefined, while an empty list becomes an empty string.
 */
const joinValues = (values?: OneOrMany) => values && [values].flat().join(',');
/** For endpoints that expect a list as a repeated key, for example `game=a&game=b`. */
const REPEAT_LIST_KEYS = {paramsSerializer: {indexes: null}};

export const getEntityLeaderboards = ({entityType, entityId, limit}: EntityRef & PageArgs) =>
  service.get(getLeaderboardPath(entityType, entityId, 'all'), {params: {limit}});
export const getLeaderboard = (id: string) => service.get(getLeaderboardPath(id));
/**
 * `status` and `rankingType` are set after `params` is spread, so the `status` argument replaces
 * `params.status` even if the argument is undefined.
 */
export const getLeaderboardsByEntity = (
  entityType: EntityType,
  entityId: string,
  status?: OneOrMany,
  {params, ...config}: CallOptions = {},
) =>
  service.get(getLeaderboardPath(entityType, entityId), {
    ...config,
    params: {...params, status: joinValues(status), rankingType: joinValues(params?.rankingType)},
  });
export const getLeaderboardsByEntityId = ({
  entityType,
  entityId,
  status,
  limit,
  offset,
  type,
}: LeaderboardsQuery & {type?: string}) =>
  service.get(getLeaderboardPath(entityType, entityId), {
    params: {limit, offset, status: joinValues(status), type},
  });
/**
 * `query` still contains `entityType` and `entityId`, so both are sent in the path and as query
 * parameters. `status` is taken out so that the spread can't replace the joined value.
 */
export const getHubLeaderboardsByEntityApi = ({status, ...query}: LeaderboardsQuery) =>
  service.get(getLeaderboardPath(query.entityType, query.entityId), {
    params: {status: joinValues(status), ...query},
  });

export function getLeaderboards(
  entityType: EntityType,
  type?: string,
  status?: string,
  config: CallOptions = {},
) {
  // `games` and `regions` are sent under the singular keys `game` and `region`, so they are taken
  // out of `query` to keep the plural keys from being sent as well. Lists stay arrays, because
  // `REPEAT_LIST_KEYS` makes `games: ['a', 'b']` become `game=a&game=b`. It is spread after
  // `config` and therefore replaces a `paramsSerializer` that the caller passes.
  const {games, regions, organizerIds, rankingType, ...query} = config.params ?? {};
  return service.get(getLeaderboardPath(), {
    ...config,
    ...REPEAT_LIST_KEYS,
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

interface OrganizerLeaderboardsQuery extends PageArgs {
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
}: OrganizerLeaderboardsQuery) =>
  service.get(getLeaderboardPath(), {
    params: {...query, organizerIds: joinValues(organizerIds), status: joinValues(status)},
  });
export const getHomePageFeaturedBrandedEvent = (
  entityType: EntityType,
  type: string,
  subtype: string,
  status: readonly string[],
  country?: string,
) =>
  service.get(getLeaderboardPath(), {
    ...REPEAT_LIST_KEYS,
    params: {entityType, type, subtype, country, status},
  });
/**
 * The source's type and id form the path. `entityType` and `entityId` are optional here and are
 * sent as query parameters if they are given.
 */
export const getLeaderboardsBySourceEntity = ({
  sourceEntityType,
  sourceEntityId,
  status,
  ...query
}: Partial<LeaderboardsQuery> & {sourceEntityType: string; sourceEntityId: string}) =>
  service.get(getSourcePath(sourceEntityType, sourceEntityId), {
    params: {status: joinValues(status), ...query},
  });
export const getAllLeaderboardsBySourceEntity = ({
  entityType,
  entityId,
  limit,
}: EntityRef & PageArgs) =>
  service.get(getSourcePath(entityType, entityId, 'all'), {params: {limit}});
export const getAllClanLeaderboards = (entityType: EntityType, entityId: string) =>
  camelized.get(getSourcePath(entityType, entityId, 'all'));

type Pin = WithLeaderboardId & {pinned: boolean};

export const createLeaderboard = (record: Partial<Leaderboard>, config?: CallOptions) =>
  service.post(getLeaderboardPath(), record, config);
export const cloneLeaderboard = (id: string, record: Partial<Leaderboard>, config?: CallOptions) =>
  service.post(getLeaderboardPath(id, 'clone'), record, config);
export const updateLeaderboard = (record: Leaderboard) =>
  service.put(getLeaderboardPath(record.id), record);
export const deleteLeaderboard = (id: string) => service.delete(getLeaderboardPath(id));
/**
 * The same path serves pinning and unpinning, and `pinned` in the body decides between them.
 * Following and unfollowing have a path each.
 */
export const pinLeaderboard = ({leaderboardId, pinned}: Pin) =>
  service.post(getLeaderboardPath(leaderboardId, 'pin'), {pinned});
/** Like `pinLeaderboard`, but converts the keys of the response to camel case. */
export const pinLeaderboardCamel = ({leaderboardId, pinned}: Pin) =>
  camelized.post(getLeaderboardPath(leaderboardId, 'pin'), {pinned});
export const followLeaderboard = ({leaderboardId}: WithLeaderboardId) =>
  service.post(getLeaderboardPath(leaderboardId, 'follow'));
export const unfollowLeaderboard = ({leaderboardId}: WithLeaderboardId) =>
  service.post(getLeaderboardPath(leaderboardId, 'unfollow'));
export const getConfiguration = ({gameId}: {gameId: string}) =>
  service.get(`/v1/configuration/${encodePathSegment(gameId)}`);

export type RankingsQuery = LeaderboardChoice & {userId?: string};
/**
 * `userId` is required here because it becomes part of the path, while in `RankingsQuery` it is an
 * optional query parameter.
 */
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
}: RankingsQuery & PageArgs) => service.get(getRankingPathV1(entityType, entityId), {params});
/**
 * The `leaderboardId` argument replaces a value of the same name in `config.params`, even if the
 * argument is undefined.
 */
export const getUserLeaderboardRanking = (
  entityType: EntityType,
  entityId: string,
  userId: string,
  leaderboardId?: string,
  config: CallOptions = {},
) =>
  service.get(getRankingPathV1(entityType, entityId, userId), {
    ...config,
    params: {...config.params, leaderboardId},
  });
/** Like `getUserLeaderboardRanking`, but takes all arguments in a single object. */
export const getUserLeaderboardRankingNext = ({
  entityType,
  entityId,
  userId,
  ...params
}: UserRankingQuery) => service.get(getRankingPathV1(entityType, entityId, userId), {params});
/** Returns only the updated ranking. The other functions in this file return the whole response. */
export const updateUserRank = async (leaderboardId: string, rank: Partial<Ranking>) =>
  (await service.put<{payload?: Ranking}>(getRankingPathV1(leaderboardId), rank)).data?.payload;
export const getLeaderboardRanking = ({leaderboardId, ...params}: RankingQuery) =>
  service.get(getRankingPathV2(leaderboardId), {params});
export const getLeaderboardsAndRankingsByEntity = (
  entityType: EntityType,
  entityId: string,
  config?: CallOptions,
) => service.get(getRankingPathV2(entityType, entityId), config);
/**
 * The literal `group` segment sets this path apart from that of a match: group 2 of `c1` is at
 * `/v2/ranking/championship/c1/group/2`.
 */
export const getGroupRankingsForChampionship = ({
  entityId,
  group,
  limit,
  offset,
}: LeaderboardGroupRef & PageArgs) =>
  service.get(getRankingPathV2('championship', entityId, 'group', group), {
    params: {limit, offset},
  });
/**
 * The order of the segments matters, because they are bare numbers: group 2, round 3 and placement
 * 1 of `c1` give `/v2/ranking/championship/c1/2/3/1`.
 */
export const getMatchRankingsForChampionship = ({
  entityId,
  group,
  round,
  placement,
  limit,
  offset,
}: LeaderboardMatchRef & PageArgs) =>
  service.get(getRankingPathV2('championship', entityId, group, round, placement), {
    params: {limit, offset},
  });
export const getUserLeaderboardRankingV2 = (
  championshipId: string,
  teamOrUserId: string,
  config?: CallOptions,
) => service.get(getRankingPathV2('championship', championshipId, teamOrUserId), config);

export interface StandingsQuery {
  rounds: readonly number[];
  group?: number;
  /** The number of the page, starting at 1. The service calls its pages "segments". */
  segment?: number;
}

/**
 * Several rounds fit into one request: `rounds: [1, 2]` is sent as the single value `1,2`. `group`
 * falls back to 1 only if it is undefined.
 */
export const getLeaderboardStandings = (
  championshipId: string,
  {rounds, group = 1, segment}: StandingsQuery,
) =>
  standings.get(encodePathSegment(championshipId), {
    params: {round: rounds.join(','), group, segment},
  });
