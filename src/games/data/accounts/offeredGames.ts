import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectConnectedGames} from '#/auth/currentUser/games';
import {encodeBase64} from '#/core/base64';
import {flagDefinitions} from '#/core/flags/flagDefinitions';
import {selectHashGamesFlags} from '#/core/flags/selectors';
import {getOwn} from '#/core/records';
import type {WithGameId} from '../config/types';
import {selectGamesList} from './selectors';
import type {GroupedGame, RegistrationGame} from './types';

type ConnectedGames = ReturnType<typeof selectConnectedGames>;

/**
 * Selects the games that players can link. The games in `G_HASHES` are hidden from players without
 * a feature flag for them.
 */
const selectOfferedGames = createSelector(
  [selectGamesList, selectHashGamesFlags],
  (games, revealedIds) =>
    games.filter(
      ({id}) =>
        id && (revealedIds.includes(id) || !flagDefinitions.G_HASHES.includes(encodeBase64(id))),
    ),
);

/**
 * Returns the games that aren't linked yet. Child games are in the `children` of their parent. A
 * parent is left out if all its children are linked.
 */
export function groupGames(games: RegistrationGame[], connected: ConnectedGames): GroupedGame[] {
  const isUnlinked = ({id}: RegistrationGame) => !getOwn(connected, id);
  return games
    .filter(game => !game.parent && isUnlinked(game))
    .flatMap(game => {
      const allChildren = games.filter(({parent}) => parent === game.id);
      if (allChildren.length === 0) return game;
      const children = allChildren.filter(isUnlinked);
      return children.length > 0 ? {...game, children} : [];
    });
}

export const makeSelectPlatformGames = () => selectOfferedGames;

export const makeSelectRegisterPlatformGames = () =>
  createSelector([selectOfferedGames, selectConnectedGames], groupGames);

export const makeSelectRegisterMobilePlatformGames = () =>
  createSelector([selectOfferedGames, selectConnectedGames], (games, connected) =>
    groupGames(
      games.filter(game => game.visibleOnMobile),
      connected,
    ),
  );

export const makeSelectRegisterGamesByFilter = () =>
  createSelector(
    [
      selectOfferedGames,
      selectConnectedGames,
      (_: RootState, {filter}: {filter?: string}) => filter,
    ],
    (games, connected, filter) =>
      groupGames(
        games.filter(({id}) => filter !== undefined && id.includes(filter)),
        connected,
      ),
  );

/**
 * Creates a selector that checks whether the player has linked the game or can link it. The result
 * is undefined if the list of games or the list of linked games is empty, because that list might
 * not be loaded yet.
 */
export const makeSelectIsGameAvailable =
  () =>
  (state: RootState, {gameId}: WithGameId) => {
    const offeredGames = selectOfferedGames(state);
    const linkedIds = Object.keys(selectConnectedGames(state) ?? {});
    if (offeredGames.length === 0 || linkedIds.length === 0) return undefined;
    return linkedIds.some(id => id === gameId) || offeredGames.some(({id}) => id === gameId);
  };

/**
 * Creates a selector that returns the child games of a game, indexed by id. Child games that the
 * user has linked are left out, unless `ignoreConnected` is set.
 */
export const makeSelectGameChildren = ({ignoreConnected = false} = {}) =>
  createSelector(
    [
      selectGamesList,
      selectConnectedGames,
      (_: RootState, {parentId}: {parentId?: string}) => parentId,
    ],
    (games, connected, parentId): Record<string, RegistrationGame> =>
      Object.fromEntries(
        games
          .filter(
            ({id, parent}) =>
              parent && parent === parentId && (ignoreConnected || !getOwn(connected, id)),
          )
          .map(game => [game.id, game]),
      ),
  );
