import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectConnectedGames} from '#/auth/currentUser/games';
import {encodeBase64} from '#/core/base64';
import {flagDefinitions} from '#/core/flags/catalogue';
import {selectHashGamesFlags} from '#/core/flags/selectors';
import {getOwn} from '#/core/records';
import type {WithGameId} from '../config/types';
import {selectGamesList} from './selectors';
import type {GroupedGame, RegistrationGame} from './types';

type Connected = ReturnType<typeof selectConnectedGames>;

/** A hidden game is offered only to those who have a flag of its id. */
const selectOffered = createSelector([selectGamesList, selectHashGamesFlags], (games, revealed) =>
  games.filter(
    ({id}) => id && (revealed.includes(id) || !flagDefinitions.G_HASHES.includes(encodeBase64(id))),
  ),
);

/** What is left to link: top-level games, each with its children. */
export function groupGames(games: RegistrationGame[], connected: Connected): GroupedGame[] {
  const isLeft = ({id}: RegistrationGame) => !getOwn(connected, id);
  return games
    .filter(game => !game.parent && isLeft(game))
    .flatMap(game => {
      const all = games.filter(({parent}) => parent === game.id);
      if (all.length === 0) return game;
      const children = all.filter(isLeft);
      return children.length > 0 ? {...game, children} : [];
    });
}

export const makeSelectPlatformGames = () => selectOffered;

export const makeSelectRegisterPlatformGames = () =>
  createSelector([selectOffered, selectConnectedGames], groupGames);

export const makeSelectRegisterMobilePlatformGames = () =>
  createSelector([selectOffered, selectConnectedGames], (games, connected) =>
    groupGames(
      games.filter(game => game.visibleOnMobile),
      connected,
    ),
  );

export const makeSelectRegisterGamesByFilter = () =>
  createSelector(
    [selectOffered, selectConnectedGames, (_: RootState, {filter}: {filter?: string}) => filter],
    (games, connected, filter) =>
      groupGames(
        games.filter(({id}) => filter !== undefined && id.includes(filter)),
        connected,
      ),
  );

/** Nothing while it can't be told: only false means that there is no such game. */
export const makeSelectIsGameAvailable =
  () =>
  (state: RootState, {gameId}: WithGameId) => {
    const offered = selectOffered(state);
    const connected = Object.keys(selectConnectedGames(state) ?? {});
    if (offered.length === 0 || connected.length === 0) return undefined;
    return connected.some(id => id === gameId) || offered.some(({id}) => id === gameId);
  };

/** By id. Those that the user has linked are among them only with `ignoreConnected`. */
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
