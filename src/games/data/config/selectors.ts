import {createSelector, weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {decamelize} from '#/core/keys';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import type {GameConfiguration, GameCore, GameFrontend, InGameSettings, WithGameId} from './types';

export const selectGamesEntities = (state: RootState) => state.games.entities;

export const selectGames = createSelector([selectGamesEntities], entities =>
  Object.values(entities).filter(Boolean),
);

export const selectGamesWithFrontendConfigurationFromRequest = weakMapMemoize(
  (games?: readonly GameConfiguration[]) => games?.filter(({frontend}) => frontend) ?? [],
);

export const selectGamesWithFrontendConfiguration = (state: RootState) =>
  selectGamesWithFrontendConfigurationFromRequest(selectGames(state));

export const selectGame = (state: RootState, gameId?: string): GameConfiguration | undefined =>
  gameId ? getOwn(selectGamesEntities(state), gameId) : undefined;

export const selectGamesByIds = createStableSelector(
  [selectGamesEntities, (_: RootState, ids: readonly string[]) => ids],
  (entities, ids) => ids.flatMap(id => getOwn(entities, id) ?? []),
);

export const currentGame = (_: RootState, {gameId}: WithGameId) => gameId;

/** Makes selectors of one field of a game's record; they give nothing for a game without one. */
export function makeGameFieldSelector<G>(
  find: (state: RootState, gameId?: string) => G | null | undefined,
) {
  return <T>(read: (game: G) => T) =>
    (state: RootState, {gameId}: WithGameId): T | undefined => {
      const game = find(state, gameId);
      return game ? read(game) : undefined;
    };
}

const ofGame = makeGameFieldSelector(selectGame);
const ofCore = makeGameFieldSelector<GameCore>((state, id) => selectGame(state, id)?.core);
const ofFrontend = makeGameFieldSelector<GameFrontend>(
  (state, id) => selectGame(state, id)?.frontend,
);
const ofInGame = makeGameFieldSelector<InGameSettings>(
  (state, id) => selectGame(state, id)?.frontend?.ingame,
);

// The platform's rules

export const activeRegionsOf = weakMapMemoize(({regions, deprecatedRegions}: GameCore) =>
  deprecatedRegions ? regions?.filter(region => !deprecatedRegions.includes(region)) : regions,
);

export const selectGameCoreConfig = ofGame(game => game.core);
export const selectGameRegions = ofCore(core => core.regions);
export const selectGameDeprecatedRegions = ofCore(core => core.deprecatedRegions);
export const selectGameActiveRegions = ofCore(activeRegionsOf);
export const selectGameCoreHasAnticheat = ofCore(core => core.hasAnticheat);
export const selectGameIsInBeta = ofGame(game => game.beta);
export const selectGameIsInAlpha = (state: RootState, args: WithGameId): boolean =>
  selectGameCoreConfig(state, args)?.status === 'alpha';

// What is shown

export const selectGameFrontendConfig = ofGame(game => game.frontend);
export const selectGameShortLabel = ofFrontend(game => game.shortLabel);
export const selectGameLongLabel = ofFrontend(game => game.longLabel);
export const selectGamePlatform = ofFrontend(game => game.platform);
export const selectFirstGameClientUrl = ofFrontend(game => game.gameClientUrls?.[0]?.url);
export const selectGameBoxImage = ofFrontend(game => game.featuredImgS);
export const selectGameThumbnailImage = ofFrontend(game => game.featuredImgM);
export const selectGameCover = ofFrontend(game => game.cover);
export const selectGameCanUpdateGameProfile = ofFrontend(game => game.updateGameProfile);
export const selectGameLandingPageImage = ofFrontend(game => game.landingPageImg);
export const selectGameLandingPageBackground = ofFrontend(game => game.landingPageBg);
export const selectGameLandingPageBadge = ofFrontend(game => game.badge);
export const selectGamePerks = ofFrontend(game => game.perks);
export const selectGameIcon = (state: RootState, args: WithGameId & {type: string}) =>
  selectGameFrontendConfig(state, args)?.[args.type];
export const selectGameFrontendRewards = ofFrontend(game => game.rewards);
export const selectGameFrontendRewardsEnabled = ofFrontend(game => game.rewards?.enabled);
export const selectGameFrontendRewardsKeys = ofFrontend(game => game.rewards?.keys);

const selectNames = ofFrontend(
  weakMapMemoize(
    ({metaFieldNames}: GameFrontend) =>
      metaFieldNames && decamelize<Record<string, unknown>>(metaFieldNames),
  ),
);
/** The keys are the game's own words, so they get back the form in which they were sent. */
export const selectMetaFieldNames = (args: WithGameId) => (state: RootState) =>
  selectNames(state, args);

// The match room

export const selectGameMatchroomConfig = ofFrontend(game => game.matchroom);
export const selectGameMatchroomConfigDemoFile = ofFrontend(game => game.matchroom?.demoFile);
export const selectGamePlatformProfileUrl = ofFrontend(game => game.matchroom?.profileUrl);
export const selectGameAnticheatCompatible = (state: RootState, args: WithGameId): boolean =>
  Boolean(selectGameMatchroomConfig(state, args)?.anticheatCompatible);

// Inside the game

export const selectInGameConfig = ofFrontend(game => game.ingame);
export const selectInGameClientId = ofInGame(ingame => ingame.clientId);
export const selectInGameBackToMainMenuBtn = ofInGame(ingame => ingame.backToMainMenuBtn);
export const selectInGameFeatures = ofInGame(ingame => ingame.features);
export const selectInGameFeaturesFeatureEnabled = (
  state: RootState,
  args: WithGameId & {feature: string},
) => selectInGameFeatures(state, args)?.[args.feature]?.enabled;
export const selectInGameFeaturesShopCardImage = ofInGame(
  ({features}) => features?.shop?.card?.image,
);
export const selectInGameFeaturesShopCardUrl = ofInGame(({features}) => features?.shop?.card?.url);
