import {useState} from 'react';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetGames} from '#/games/data/accounts/hooks';
import {makeSelectGameChildren} from '#/games/data/accounts/offeredGames';
import {selectGame} from '#/games/data/accounts/selectors';

/**
 * How a game is linked, and those of its children that the player hasn't linked yet. One that has no
 * way of its own is linked through its children, which only the list of all games tells: until that
 * is there, nobody knows.
 */
export function useRegistrationGame(gameId: string) {
  const [selectChildren] = useState(() => makeSelectGameChildren());
  const record = useAppSelector(state => selectGame(state, {gameId}));
  const children = useAppSelector(state => selectChildren(state, {parentId: gameId}));
  const isParent = Boolean(record && !record.platforms?.length && !record.fields?.length);
  const gameRequest = useGetGames({params: {filter: gameId}});
  const allGamesRequest = useGetGames(() => requireArg(isParent) && {});
  return {
    game: isParent && !allGamesRequest.data ? undefined : record,
    children: Object.values(children),
    loading: isParent ? allGamesRequest : gameRequest,
  };
}
