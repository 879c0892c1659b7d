import {useState} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {useGetGames} from '#/games/data/accounts/hooks';
import {makeSelectGameChildren} from '#/games/data/accounts/offeredGames';
import {selectGame} from '#/games/data/accounts/selectors';

/** How a game is linked, and those of its children that the player hasn't linked yet. */
export function useRegistrationGame(gameId: string) {
  const [selectChildren] = useState(() => makeSelectGameChildren());
  const game = useAppSelector(state => selectGame(state, {gameId}));
  const children = useAppSelector(state => selectChildren(state, {parentId: gameId}));
  const loading = useGetGames({params: {filter: gameId}});
  return {game, children: Object.values(children), loading};
}
