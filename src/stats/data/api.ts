/*
 * Wraps the requests to the stats service, one function for each. The functions build the path and
 * the query and return what the endpoint returns, so callers have to extract the data. Ids that
 * become part of a path are encoded first.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {
  MatchPlayers,
  PerMatchStats,
  RoundStats,
  StatsConfig,
  StatsPageArgs,
  UserStats,
} from './types';

const statsEndpoint = zelvanApi.createEndpoint('/stats/v1/stats');

/**
 * For example, the user "a" and the game "cs2" give "/users/a/games/cs2". Requests for stats over
 * time put "/time" in front.
 */
const getGamePath = (kind: 'users' | 'teams', id: string, gameId: string) =>
  `/${kind}/${encodePathSegment(id)}/games/${encodePathSegment(gameId)}`;

export const getGameStatConfig = (gameId: string) =>
  statsEndpoint.get<StatsConfig>(`/configuration/${encodePathSegment(gameId)}`);

export const getUserStats = (userId: string, gameId: string) =>
  statsEndpoint.get<UserStats>(getGamePath('users', userId, gameId));

export const getUserLifetimeStats = ({matchId, game, players}: MatchPlayers) =>
  statsEndpoint.get('/users/lifetime', {
    params: {match_id: matchId, game, player_ids: players},
    // Send `player_ids=a&player_ids=b`, because the service doesn't accept `player_ids[]`.
    paramsSerializer: {indexes: null},
  });

export const getMatchStats = (matchId: string) =>
  statsEndpoint.get<RoundStats[]>(`/matches/${encodePathSegment(matchId)}`);

/**
 * An empty team id or game mode becomes undefined, so that it isn't sent as an empty filter.
 */
export const getMatchHistoryUserStats = (
  userId: string,
  {gameId, page, size, teamId, gameMode}: StatsPageArgs,
) =>
  statsEndpoint.get<PerMatchStats[]>(`/time${getGamePath('users', userId, gameId)}`, {
    params: {page, size, team_id: teamId || undefined, game_mode: gameMode || undefined},
  });

/**
 * Takes the same arguments as the request for a user, but ignores `teamId` and `gameMode` in them.
 */
export const getMatchHistoryTeamStats = (teamId: string, {gameId, page, size}: StatsPageArgs) =>
  statsEndpoint.get(`/time${getGamePath('teams', teamId, gameId)}`, {params: {page, size}});

export const getYearlyUserStats = (
  userId: string,
  {gameId, year}: {gameId: string; year: number},
) =>
  statsEndpoint.get(`/time${getGamePath('users', userId, gameId)}/year/${encodePathSegment(year)}`);

export const getTeamGameStats = ({teamId, gameId}: {teamId: string; gameId: string}) =>
  statsEndpoint.get(getGamePath('teams', teamId, gameId));
