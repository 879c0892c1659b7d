/*
 * Keeps two kinds of stats in one entity map: a user's stats in a game, and players' lifetime
 * stats for a match. Each kind has its own id function, which the selectors call again to find the
 * entity.
 */
import {storeList, storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState, storeEntity} from '#/core/requests/createDomain';
import type {MatchPlayers, UserStats} from '../types';
import {generateLifetimeStatsId, makeUserStatsId} from './ids';
import {getUserGameLifetimeStats, getUserGameStats} from './requests';

/**
 * The match and the game come from the request's arguments, and only the player id comes from the
 * list entry.
 */
function getLifetimeStatsId(lifetime: unknown, {matchId, game}: MatchPlayers): string | undefined {
  if (typeof lifetime !== 'object') return undefined;
  const playerId = (lifetime as {_id?: {playerId?: string}})._id?.playerId ?? '';
  return generateLifetimeStatsId({matchId, game, playerId});
}

export const userStats = createDomain('userStats', createEntitiesState<UserStats>())
  .addRequest(getUserGameStats, {success: storeOne((_, args) => makeUserStatsId(args))})
  .addRequest(getUserGameLifetimeStats, {
    success: storeList(getLifetimeStatsId, (state, id, lifetime) =>
      storeEntity(state, id, {lifetime, segments: []}),
    ),
  });
