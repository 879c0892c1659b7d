import {createSelector} from '@reduxjs/toolkit';
import {selectConnectedGames} from '#/auth/currentUser/games';
import {getOwn} from '#/core/records';
import {
  makeSelectRegisterMobilePlatformGames,
  makeSelectRegisterPlatformGames,
} from '#/games/data/accounts/offeredGames';
import {selectGames as selectRecords} from '#/games/data/accounts/selectors';
import {selectGames} from '#/games/data/config/selectors';

/**
 * Creates a selector for the games that the player has linked. It returns their configurations,
 * indexed by game id.
 */
export const makeSelectConnectedGamesConfigurations = () =>
  createSelector(
    [selectConnectedGames, selectGames],
    (connected, configurations) =>
      connected &&
      Object.fromEntries(
        Object.keys(connected).flatMap(id => {
          const configuration = configurations.find(({game}) => game === id);
          return configuration ? [[id, configuration] as const] : [];
        }),
      ),
  );

/**
 * Selects the ids of the library's games, divided into games for phones and other games. Each
 * section starts with the games that the player has linked.
 */
export const selectLibraryGameIds = createSelector(
  [
    selectRecords,
    selectConnectedGames,
    makeSelectConnectedGamesConfigurations(),
    makeSelectRegisterMobilePlatformGames(),
    makeSelectRegisterPlatformGames(),
  ],
  (gamesById, linkedGames, linkedConfigurations, unlinkedMobileGames, unlinkedGames) => {
    // The record and the configuration of a game both contain the game's name and image, so either
    // of them is enough to show the game.
    const canBeShown = (id: string) => getOwn(gamesById, id) ?? getOwn(linkedConfigurations, id);
    // Leave out the linked games until the records are loaded, because `isMobile` needs them.
    const linkedIds =
      Object.keys(gamesById).length > 0 ? Object.keys(linkedGames ?? {}).filter(canBeShown) : [];
    const isMobile = (id: string) => getOwn(gamesById, id)?.visibleOnMobile;
    return {
      mobile: [...linkedIds, ...unlinkedMobileGames.map(({id}) => id)].filter(isMobile),
      other: [...linkedIds, ...unlinkedGames.map(({id}) => id)].filter(id => !isMobile(id)),
    };
  },
);
