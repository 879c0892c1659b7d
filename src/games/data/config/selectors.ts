/*
 * Reads game configurations from the `games` slice of the store. Selectors for whole games start
 * from `selectGamesEntities`. Those for single fields are built with `makeGameFieldSelector`,
 * which first finds the game or one of its parts and then reads the field, so they share one way
 * of handling missing data. Derived lists and objects are memoized: as long as the stored data
 * keeps its identity, callers get the same reference and components don't rerender needlessly.
 */
import {createSelector, weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {decamelize} from '#/core/keys';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import type {GameConfiguration, GameCore, GameFrontend, InGameSettings, WithGameId} from './types';

export const selectGamesEntities = (state: RootState) => state.games.entities;

/**
 * Builds a new array, so it has to be memoized. It's recomputed only when the `entities` object is
 * replaced, and empty entries are dropped.
 */
export const selectGames = createSelector([selectGamesEntities], entities =>
  Object.values(entities).filter(Boolean),
);

/**
 * The cache is keyed by the identity of the list, so the same array gives the same filtered array.
 * An undefined list gives one cached empty array instead of a new one for each call.
 */
export const selectGamesWithFrontendConfigurationFromRequest = weakMapMemoize(
  (games?: readonly GameConfiguration[]) => games?.filter(({frontend}) => frontend) ?? [],
);

/**
 * This relies on `selectGames` returning a stable array. With a new array for each call, the cache
 * above would never be hit.
 */
export const selectGamesWithFrontendConfiguration = (state: RootState) =>
  selectGamesWithFrontendConfigurationFromRequest(selectGames(state));

/**
 * An undefined or empty `gameId` skips the lookup. `getOwn` keeps ids such as "constructor" from
 * matching inherited properties.
 */
export const selectGame = (state: RootState, gameId?: string): GameConfiguration | undefined =>
  gameId ? getOwn(selectGamesEntities(state), gameId) : undefined;

/**
 * Keeps the order of `ids`. `flatMap` drops the `[]` that replaces an unknown game, so "bare",
 * "constructor", "siege" gives two games. An id that is listed twice gives its game twice.
 */
export const selectGamesByIds = createStableSelector(
  [selectGamesEntities, (_: RootState, ids: readonly string[]) => ids],
  (entities, ids) => ids.flatMap(id => getOwn(entities, id) ?? []),
);

/** An input selector for `createSelector`. Returns the `gameId` from the arguments. */
export const currentGame = (_: RootState, {gameId}: WithGameId) => gameId;

/**
 * Returns a function that creates selectors for single fields of a game. These selectors return
 * undefined if `findGame` doesn't find the game.
 */
export function makeGameFieldSelector<G>(
  findGame: (state: RootState, gameId?: string) => G | null | undefined,
) {
  // The outer call fixes `G` and this one infers `T` from `getField`. TypeScript can't infer only
  // some of the type arguments of a single call.
  return <T>(getField: (game: G) => T) =>
    (state: RootState, {gameId}: WithGameId): T | undefined => {
      const game = findGame(state, gameId);
      // A part that is null ends as undefined too, but a null in the field itself is returned
      // unchanged.
      return game ? getField(game) : undefined;
    };
}

const selectFromGame = makeGameFieldSelector(selectGame);
const selectFromCore = makeGameFieldSelector<GameCore>((state, id) => selectGame(state, id)?.core);
const selectFromFrontend = makeGameFieldSelector<GameFrontend>(
  (state, id) => selectGame(state, id)?.frontend,
);
/**
 * Goes two levels down, so the fields are undefined if the game, its `frontend` or its `ingame` is
 * missing.
 */
const selectFromInGame = makeGameFieldSelector<InGameSettings>(
  (state, id) => selectGame(state, id)?.frontend?.ingame,
);

// Fields of the `core` part

export const getActiveRegions = weakMapMemoize(({regions, deprecatedRegions}: GameCore) =>
  deprecatedRegions ? regions?.filter(region => !deprecatedRegions.includes(region)) : regions,
);

/**
 * Returns the stored object itself. It can be null as well as undefined, so callers need optional
 * chaining.
 */
export const selectGameCoreConfig = selectFromGame(game => game.core);
export const selectGameRegions = selectFromCore(core => core.regions);
export const selectGameDeprecatedRegions = selectFromCore(core => core.deprecatedRegions);
/**
 * `getActiveRegions` can create a new array, so it's memoized by the `core` object. EU, NA and SA
 * with NA deprecated give EU and SA. Without `regions` there is no list at all, not an empty one.
 */
export const selectGameActiveRegions = selectFromCore(getActiveRegions);
export const selectGameCoreHasAnticheat = selectFromCore(core => core.hasAnticheat);
export const selectGameIsInBeta = selectFromGame(game => game.beta);
/**
 * The comparison turns a missing game or `core` into false, unlike the field selectors, which
 * return undefined.
 */
export const selectGameIsInAlpha = (state: RootState, args: WithGameId): boolean =>
  selectGameCoreConfig(state, args)?.status === 'alpha';

// Fields of the `frontend` part

export const selectGameFrontendConfig = selectFromGame(game => game.frontend);
export const selectGameShortLabel = selectFromFrontend(game => game.shortLabel);
export const selectGameLongLabel = selectFromFrontend(game => game.longLabel);
export const selectGamePlatform = selectFromFrontend(game => game.platform);
/**
 * Only the first entry counts. If it has no `url`, later entries aren't tried.
 */
export const selectFirstGameClientUrl = selectFromFrontend(game => game.gameClientUrls?.[0]?.url);
export const selectGameBoxImage = selectFromFrontend(game => game.featuredImgS);
export const selectGameThumbnailImage = selectFromFrontend(game => game.featuredImgM);
export const selectGameCover = selectFromFrontend(game => game.cover);
export const selectGameCanUpdateGameProfile = selectFromFrontend(game => game.updateGameProfile);
export const selectGameLandingPageImage = selectFromFrontend(game => game.landingPageImg);
export const selectGameLandingPageBackground = selectFromFrontend(game => game.landingPageBg);
export const selectGameLandingPageBadge = selectFromFrontend(game => game.badge);
export const selectGamePerks = selectFromFrontend(game => game.perks);
/**
 * `type` is used as a field name of `frontend`, for example "lightIcon". The index signature makes
 * the result unknown, so callers must check it before use.
 */
export const selectGameIcon = (state: RootState, args: WithGameId & {type: string}) =>
  selectGameFrontendConfig(state, args)?.[args.type];
export const selectGameFrontendRewards = selectFromFrontend(game => game.rewards);
export const selectGameFrontendRewardsEnabled = selectFromFrontend(game => game.rewards?.enabled);
export const selectGameFrontendRewardsKeys = selectFromFrontend(game => game.rewards?.keys);

/**
 * `decamelize` returns a converted object, so the result is cached by the `frontend` object.
 * `{gameLevel: 'Level'}` becomes `{game_level: 'Level'}`, and missing names are passed through.
 */
const selectDecamelizedMetaFieldNames = selectFromFrontend(
  weakMapMemoize(
    ({metaFieldNames}: GameFrontend) =>
      metaFieldNames && decamelize<Record<string, unknown>>(metaFieldNames),
  ),
);
/**
 * Converts the keys back to snake case. They are names that the game defines, but the API client
 * has converted them to camel case.
 */
export const selectMetaFieldNames = (args: WithGameId) => (state: RootState) =>
  selectDecamelizedMetaFieldNames(state, args);

export const selectGameMatchroomConfig = selectFromFrontend(game => game.matchroom);
export const selectGameMatchroomConfigDemoFile = selectFromFrontend(
  game => game.matchroom?.demoFile,
);
export const selectGamePlatformProfileUrl = selectFromFrontend(game => game.matchroom?.profileUrl);
/**
 * A missing game, `matchroom` or flag counts as not compatible.
 */
export const selectGameAnticheatCompatible = (state: RootState, args: WithGameId): boolean =>
  Boolean(selectGameMatchroomConfig(state, args)?.anticheatCompatible);

export const selectInGameConfig = selectFromFrontend(game => game.ingame);
export const selectInGameClientId = selectFromInGame(ingame => ingame.clientId);
export const selectInGameBackToMainMenuBtn = selectFromInGame(ingame => ingame.backToMainMenuBtn);
export const selectInGameFeatures = selectFromInGame(ingame => ingame.features);
export const selectInGameFeaturesFeatureEnabled = (
  state: RootState,
  args: WithGameId & {feature: string},
) => selectInGameFeatures(state, args)?.[args.feature]?.enabled;
export const selectInGameFeaturesShopCardImage = selectFromInGame(
  ({features}) => features?.shop?.card?.image,
);
export const selectInGameFeaturesShopCardUrl = selectFromInGame(
  ({features}) => features?.shop?.card?.url,
);
