/*
 * Reads a user's league placements from the store and narrows them step by step, by user, by game,
 * by region and then to one field of the placement. Each step calls the one before it, and
 * optional chaining lets a missing placement pass through as undefined. The stored array is
 * grouped once and the grouped index is shared by later calls.
 */
import {weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn, setOwn} from '#/core/records';
import type {UserLeague} from './types';

interface LeagueArgs {
  userId?: string;
  game?: string;
  region?: string;
}

/** Groups placements by game and region. If a region occurs twice, its last placement is used. */
const groupByGameAndRegion = weakMapMemoize((leagues: UserLeague[]) => {
  const index: Record<string, Record<string, UserLeague['placement']>> = {};
  for (const {game, region, placement} of leagues) {
    // Spreading the regions collected so far keeps a game's earlier leagues: 'EU' and then 'US'
    // give an entry with both keys. A league without a region gets the key ''.
    setOwn(index, game, {...getOwn(index, game), [region ?? '']: placement});
  }
  return index;
});

export const selectUserLeaguesEntities = (state: RootState) => state.userLeagues.entities;

/**
 * The index is memoized by the identity of the array, so repeated calls return the same object
 * until the store holds a new array.
 */
export function selectUserLeagues(state: RootState, userId?: string) {
  const leagues = getOwn(selectUserLeaguesEntities(state), userId);
  return Array.isArray(leagues) ? groupByGameAndRegion(leagues) : undefined;
}

export const selectUserLeaguesByGame = (state: RootState, userId?: string, game?: string) =>
  getOwn(selectUserLeagues(state, userId), game);
/**
 * Follows the key order of the object: integer-like keys first, then the order in which the
 * regions were added.
 */
export const selectFirstUserLeagueByGame = (state: RootState, userId?: string, game?: string) =>
  Object.values(selectUserLeaguesByGame(state, userId, game) ?? {})[0];

export const selectUserLeagueByGameAndRegion = (
  state: RootState,
  {userId, game, region}: LeagueArgs,
) => getOwn(selectUserLeaguesByGame(state, userId, game), region);
export const selectUserLeagueAssetsByGameAndRegion = (state: RootState, args: LeagueArgs) =>
  selectUserLeagueByGameAndRegion(state, args)?.divisionAssets;
export const selectUserLeagueImageByGameAndRegion = (state: RootState, args: LeagueArgs) =>
  selectUserLeagueAssetsByGameAndRegion(state, args)?.image;
export const selectUserLeagueDivisionTypeByGameAndRegion = (state: RootState, args: LeagueArgs) =>
  selectUserLeagueByGameAndRegion(state, args)?.divisionType;

/**
 * An empty tierName also falls back to divisionName, because || skips every falsy value.
 */
export function selectUserLeagueNameByGameAndRegion(state: RootState, args: LeagueArgs) {
  const placement = selectUserLeagueByGameAndRegion(state, args);
  return placement?.tierName || placement?.divisionName;
}
