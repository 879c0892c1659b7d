import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn, setOwn} from '#/core/records';
import {makeGameFieldSelector} from '../config/selectors';
import type {WithGameId} from '../config/types';
import type {WithPlatform} from './types';

const selectEntity = (state: RootState) => state.accountIntegration.entity;

export const selectRequests = (state: RootState) => state.accountIntegration.requests;

export const selectGames = (state: RootState) => selectEntity(state).games;
export const selectGamesList = createSelector([selectGames], games => Object.values(games));

const selectFromGame = makeGameFieldSelector((state, gameId) => getOwn(selectGames(state), gameId));
const selectShortName = selectFromGame(game => game.shortName);
const selectParentId = selectFromGame(game => game.parent || game.id);

export const selectGame = selectFromGame(game => game);
export const selectGameCard = selectFromGame(game => game.card);
export const selectIsGameRegistered = selectFromGame(game => game.isRegistered);
export const selectGameShortName = (args: WithGameId) => (state: RootState) =>
  selectShortName(state, args);
/** Returns the game's own id if the game has no parent. */
export const selectGameParentId = (gameId?: string) => (state: RootState) =>
  selectParentId(state, {gameId});

/**
 * Creates a selector for the games that are under maintenance. With `combineChildren`, a parent
 * game is included if one of its children is under maintenance.
 */
export const makeSelectGamesInMaintenanceMode = ({
  combineChildren,
}: {
  combineChildren?: boolean;
} = {}) =>
  createSelector([selectGamesList], games => {
    const maintenanceByGame: Record<string, unknown> = {};
    for (const {id, parent, underMaintenance} of games) {
      if (!underMaintenance) continue;
      setOwn(maintenanceByGame, id, underMaintenance);
      if (combineChildren && parent) setOwn(maintenanceByGame, parent, underMaintenance);
    }
    return maintenanceByGame;
  });

export const selectPlatforms = (state: RootState) => selectEntity(state).platforms;
export const selectPlatform = (state: RootState, {platform}: Partial<WithPlatform>) =>
  getOwn(selectPlatforms(state), platform);
export const selectPlatformImage = (state: RootState, args: Partial<WithPlatform>) =>
  selectPlatform(state, args)?.icon;
/**
 * Whether the platform's record is loaded. To check whether the user has linked the platform, use
 * the selector of the same name in `#/auth/currentUser/games`.
 */
export const selectIsPlatformRegistered = (platform?: string) => (state: RootState) =>
  Boolean(selectPlatform(state, {platform}));
export const selectIsTokenExpiredForPlatform = (
  state: RootState,
  {platform}: Partial<WithPlatform>,
) => getOwn(selectEntity(state).tokenExpired, platform);

export const selectIsRegistering = (state: RootState) => selectEntity(state).isRegistering;
export const selectPlatformRedirectUrl = (state: RootState) =>
  selectEntity(state).platformsRedirectUrl;
export const selectGameRedirect = (state: RootState) => selectEntity(state).gamesRedirectUrl;
export const selectError = (state: RootState) => selectEntity(state).error;
export const selectLatestResult = (state: RootState) => selectEntity(state).latestResult;
