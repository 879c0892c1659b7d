import {createSelector} from '@reduxjs/toolkit';
import {selectConnectedGames} from '#/auth/currentUser/games';
import {getOwn} from '#/core/records';
import {
  makeSelectRegisterMobilePlatformGames,
  makeSelectRegisterPlatformGames,
} from '#/games/data/accounts/offeredGames';
import {selectGames as selectRecords} from '#/games/data/accounts/selectors';
import {selectGames} from '#/games/data/config/selectors';

/** Creates a selector for the configurations of the player's linked games by game id. */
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
 * Selects the games of the library in two sections. Each section starts with the games that the
 * player has linked. They are included even if their configuration isn't loaded, because the other
 * lists contain only games that aren't linked yet.
 */
export const selectLibraryGameIds = createSelector(
  [
    selectRecords,
    selectConnectedGames,
    makeSelectConnectedGamesConfigurations(),
    makeSelectRegisterMobilePlatformGames(),
    makeSelectRegisterPlatformGames(),
  ],
  (records, connected, configurations, offeredOnMobile, offered) => {
    const isKnown = (id: string) => getOwn(records, id) ?? getOwn(configurations, id);
    const linkedIds =
      Object.keys(records).length > 0 ? Object.keys(connected ?? {}).filter(isKnown) : [];
    const isMobile = (id: string) => getOwn(records, id)?.visibleOnMobile;
    return {
      mobile: [...linkedIds, ...offeredOnMobile.map(({id}) => id)].filter(isMobile),
      other: [...linkedIds, ...offered.map(({id}) => id)].filter(id => !isMobile(id)),
    };
  },
);
