import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {
  MatchPlayers,
  PerMatchStats,
  RoundStats,
  StatsConfig,
  StatsPage,
  UserStats,
} from './types';

const stats = zelvanApi.createEndpoint('/stats/v1/stats');

const inGame = (kind: 'users' | 'teams', id: string, gameId: string) =>
  `/${kind}/${encodePathSegment(id)}/games/${encodePathSegment(gameId)}`;

export const getGameStatConfig = (gameId: string) =>
  stats.get<StatsConfig>(`/configuration/${encodePathSegment(gameId)}`);

export const getUserStats = (userId: string, gameId: string) =>
  stats.get<UserStats>(inGame('users', userId, gameId));

export const getUserLifetimeStats = ({matchId, game, players}: MatchPlayers) =>
  stats.get('/users/lifetime', {
    params: {match_id: matchId, game, player_ids: players},
    // The key is repeated for each player, without brackets.
    paramsSerializer: {indexes: null},
  });

export const getMatchStats = (matchId: string) =>
  stats.get<RoundStats[]>(`/matches/${encodePathSegment(matchId)}`);

export const getMatchHistoryUserStats = (
  userId: string,
  {gameId, page, size, teamId, gameMode}: StatsPage,
) =>
  stats.get<PerMatchStats[]>(`/time${inGame('users', userId, gameId)}`, {
    params: {page, size, team_id: teamId || undefined, game_mode: gameMode || undefined},
  });

export const getMatchHistoryTeamStats = (teamId: string, {gameId, page, size}: StatsPage) =>
  stats.get(`/time${inGame('teams', teamId, gameId)}`, {params: {page, size}});

export const getYearlyUserStats = (
  userId: string,
  {gameId, year}: {gameId: string; year: number},
) => stats.get(`/time${inGame('users', userId, gameId)}/year/${encodePathSegment(year)}`);

export const getTeamGameStats = ({teamId, gameId}: {teamId: string; gameId: string}) =>
  stats.get(inGame('teams', teamId, gameId));
