import {useState} from 'react';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetGames} from '#/games/data/accounts/hooks';
import {makeSelectGameChildren} from '#/games/data/accounts/offeredGames';
import {selectGame} from '#/games/data/accounts/selectors';

/**
 * Loads a game that the player wants to link. For a parent game, `children` contains the child
 * games that aren't linked yet, and `game` is undefined until these are loaded.
 */
export function useRegistrationGame(gameId: string) {
  const [selectChildren] = useState(() => makeSelectGameChildren());
  const storedGame = useAppSelector(state => selectGame(state, {gameId}));
  const children = useAppSelector(state => selectChildren(state, {parentId: gameId}));
  const isParent = Boolean(
    storedGame && !storedGame.platforms?.length && !storedGame.fields?.length,
  );
  const gameRequest = useGetGames({params: {filter: gameId}});
  const allGamesRequest = useGetGames(() => skipIfMissing(isParent) && {});
  return {
    game: isParent && !allGamesRequest.data ? undefined : storedGame,
    children: Object.values(children),
    request: isParent ? allGamesRequest : gameRequest,
  };
}
