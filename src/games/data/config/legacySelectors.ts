/*
 * Derives labels, images, regions and feature flags from the stored game configurations. Single
 * games go through `selectById`, which merges the configuration, and the field selectors then pick
 * one value from the merged object. These come in two forms that can't be swapped: those made with
 * `selectFromMergedGame` take `{gameId}`, and those made with `selectFromMergedGameById` take the
 * id itself. The list selectors build on `selectGames` and are memoized, so they're recomputed
 * only when the list of games changes.
 */
import {createSelector, weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {RequestStatus} from '#/core/requests/types';
import {createStableSelector} from '#/core/store/createStableSelector';
import {getGames} from './requests';
import * as config from './selectors';
import type {GameConfiguration, GameCore, GameFrontend, WithGameId} from './types';

// Legacy versions of the selectors in `selectors.ts`. They merge the `core` and `frontend` parts of
// a game's configuration into one object. Games that lack one of these parts are ignored.

export type MergedGame = GameFrontend & GameCore;

/**
 * The memoization returns the same merged object for the same configuration object. Without it,
 * each call would create a new object, and components that select a game would rerender
 * needlessly. `core` is spread last, so it wins if both parts have the same key.
 */
export const mergeGame = weakMapMemoize((game?: GameConfiguration): MergedGame | undefined =>
  game?.core && game.frontend ? {...game.frontend, ...game.core} : undefined,
);

export const selectGamesList = config.selectGames;
/**
 * The merge only serves as a test here. The list has the original configurations with separate
 * `core` and `frontend` parts, so its users merge again or read a part directly.
 */
export const selectGames = createSelector([selectGamesList], games =>
  games.filter(game => mergeGame(game)),
);
export const selectGamesWithFrontendConfiguration = config.selectGamesWithFrontendConfiguration;

const selectRequest = createSelectRequestByArgs(getGames);
/**
 * Checks only the request with empty arguments, which loads all games. The result is also false
 * before that request starts, so false doesn't mean that the games are loaded.
 */
export const selectIsFetchingGamesConfiguration = (state: RootState): boolean =>
  selectRequest(state, {})?.status === RequestStatus.Loading;

export const selectById = (state: RootState, gameId?: string) =>
  mergeGame(config.selectGame(state, gameId));
/**
 * Games that can't be merged are skipped, so the result can be shorter than the list of requested
 * games and positions may not match.
 */
export const selectByIds = createStableSelector([config.selectGamesByIds], games =>
  games.flatMap(game => mergeGame(game) ?? []),
);

const selectFromMergedGame = config.makeGameFieldSelector(selectById);
/** Like `selectFromMergedGame`, but the selector takes the game's id instead of `{gameId}`. */
const selectFromMergedGameById =
  <T>(getField: (game: MergedGame) => T) =>
  (state: RootState, gameId?: string) =>
    selectFromMergedGame(getField)(state, {gameId});

/**
 * The returned selector has no cache of its own. Its result is stable because `mergeGame` caches
 * the merged object.
 */
export const makeSelectGame =
  () =>
  (state: RootState, {gameId}: WithGameId) =>
    selectById(state, gameId);

/**
 * Games without a short label are left out. The comparison gives 1, -1 or 0 and goes by character
 * codes, so `B` comes before `a`: `'B' < 'a'` is true, which gives 0 - 1 = -1. Sorting in place
 * doesn't affect the store, because `flatMap` has created a new array.
 */
export const selectGamesLabelsAndRegions = createSelector([selectGames], games =>
  games
    .flatMap(game => {
      // The fallback to `{}` is needed because `mergeGame` can return undefined, which can't be
      // destructured.
      const {shortLabel: label, regions} = mergeGame(game) ?? {};
      return label ? {value: game.game, label, regions} : [];
    })
    .sort((a, b) => Number(a.label > b.label) - Number(a.label < b.label)),
);
export const selectGamesLabels = createSelector([selectGamesLabelsAndRegions], games =>
  Object.fromEntries(games.map(({value, label}) => [value, label])),
);
/**
 * The set removes duplicates and keeps the order of first appearance: `['eu', 'na']` and `['na',
 * 'kr']` give `['eu', 'na', 'kr']`.
 */
export const selectRegions = createSelector([selectGames], games => [
  ...new Set(games.flatMap(({core}) => core?.regions ?? [])),
]);

export const selectGameRegions = selectFromMergedGame(game => game.regions);
export const selectGameDeprecatedRegions = selectFromMergedGame(game => game.deprecatedRegions);
/**
 * `getActiveRegions` gets the merged game here, not the configuration with separate parts.
 */
export const selectGameActiveRegions = selectFromMergedGame(config.getActiveRegions);
export const selectLightIcon = selectFromMergedGame(game => game.lightIcon);
export const selectGamePerks = selectFromMergedGame(game => game.perks);
export const selectBetaWhitelistTag = selectFromMergedGame(game => game.betaWhitelistTag);

export const selectLabel = selectFromMergedGameById(game => game.shortLabel);
export const selectLongLabel = selectFromMergedGameById(game => game.longLabel);
export const selectGameBox = selectFromMergedGameById(game => game.featuredImgS);
export const selectLargeGameBox = selectFromMergedGameById(game => game.featuredImgL);
export const selectCoverImage = selectFromMergedGameById(game => game.cover);
export const selectFlagSm = selectFromMergedGameById(game => game.flagImgS);
export const selectFlagLg = selectFromMergedGameById(game => game.flagImgL);
export const selectLandingPageImage = selectFromMergedGameById(game => game.landingPageImg);
export const selectLandingPageBadge = selectFromMergedGameById(game => game.badge);
export const selectGamePlatform = selectFromMergedGameById(game => game.platform);
export const selectGameCanUpdateGameProfile = selectFromMergedGameById(
  game => game.updateGameProfile,
);
export const selectGameUpdateGameProfileReward = selectFromMergedGameById(
  game => game.updateGameProfileReward,
);
export const selectGameIsInBeta = selectFromMergedGameById(game => game.beta);
/**
 * This selector and the next one return false, not undefined, if the game can't be merged, so the
 * result doesn't show whether the game is loaded.
 */
export const selectGameIsInAlpha = (state: RootState, gameId?: string): boolean =>
  selectById(state, gameId)?.status === 'alpha';
export const selectHasAnticheat = (state: RootState, gameId?: string): boolean =>
  Boolean(selectById(state, gameId)?.hasAnticheat);
