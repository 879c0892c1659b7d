import {weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn, setOwn} from '#/core/records';
import type {UserLeague} from './types';

interface Where {
  userId?: string;
  game?: string;
  region?: string;
}

/** By game, then by region. Of two placements in one place the later counts. */
const indexOf = weakMapMemoize((leagues: UserLeague[]) => {
  const index: Record<string, Record<string, UserLeague['placement']>> = {};
  for (const {game, region, placement} of leagues) {
    setOwn(index, game, {...getOwn(index, game), [region ?? '']: placement});
  }
  return index;
});

export const selectUserLeaguesEntities = (state: RootState) => state.userLeagues.entities;

export function selectUserLeagues(state: RootState, userId?: string) {
  const leagues = getOwn(selectUserLeaguesEntities(state), userId);
  return Array.isArray(leagues) ? indexOf(leagues) : undefined;
}

export const selectUserLeaguesByGame = (state: RootState, userId?: string, game?: string) =>
  getOwn(selectUserLeagues(state, userId), game);
export const selectFirstUserLeagueByGame = (state: RootState, userId?: string, game?: string) =>
  Object.values(selectUserLeaguesByGame(state, userId, game) ?? {})[0];

export const selectUserLeagueByGameAndRegion = (state: RootState, {userId, game, region}: Where) =>
  getOwn(selectUserLeaguesByGame(state, userId, game), region);
export const selectUserLeagueAssetsByGameAndRegion = (state: RootState, where: Where) =>
  selectUserLeagueByGameAndRegion(state, where)?.divisionAssets;
export const selectUserLeagueImageByGameAndRegion = (state: RootState, where: Where) =>
  selectUserLeagueAssetsByGameAndRegion(state, where)?.image;
export const selectUserLeagueDivisionTypeByGameAndRegion = (state: RootState, where: Where) =>
  selectUserLeagueByGameAndRegion(state, where)?.divisionType;

export function selectUserLeagueNameByGameAndRegion(state: RootState, where: Where) {
  const placement = selectUserLeagueByGameAndRegion(state, where);
  return placement?.tierName || placement?.divisionName;
}
