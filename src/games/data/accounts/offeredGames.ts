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

/** Hidden games are only offered to players who have a feature flag with the game's id. */
const selectOfferedGames = createSelector(
  [selectGamesList, selectHashGamesFlags],
  (games, revealedIds) =>
    games.filter(
      ({id}) =>
        id && (revealedIds.includes(id) || !flagDefinitions.G_HASHES.includes(encodeBase64(id))),
    ),
);

/** Returns the games that aren't linked yet. Child games are in their parent's `children`. */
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
 * Returns undefined if the games or the account aren't loaded yet. Only false means that the game
 * doesn't exist.
 */
export const makeSelectIsGameAvailable =
  () =>
  (state: RootState, {gameId}: WithGameId) => {
    const offered = selectOfferedGames(state);
    const connected = Object.keys(selectConnectedGames(state) ?? {});
    if (offered.length === 0 || connected.length === 0) return undefined;
    return connected.some(id => id === gameId) || offered.some(({id}) => id === gameId);
  };

/**
 * Creates a selector for a game's children by id. Children that the user has linked are left out,
 * unless `ignoreConnected` is set.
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
