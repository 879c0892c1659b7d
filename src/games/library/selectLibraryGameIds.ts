import {createSelector} from '@reduxjs/toolkit';
import {selectConnectedGames} from '#/auth/currentUser/games';
import {getOwn} from '#/core/records';
import {
  makeSelectRegisterMobilePlatformGames,
  makeSelectRegisterPlatformGames,
} from '#/games/data/accounts/offeredGames';
import {selectGames as selectRecords} from '#/games/data/accounts/selectors';
import {selectGames} from '#/games/data/config/selectors';

/** By id, in the order of the account. */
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
 * The ids of the library's games: on each shelf the player's own, then those left to link. A linked
 * game is there with its record already: no shelf grows shorter as the account arrives.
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
