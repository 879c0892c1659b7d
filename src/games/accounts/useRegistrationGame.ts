import {useState} from 'react';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetGames} from '#/games/data/accounts/hooks';
import {makeSelectGameChildren} from '#/games/data/accounts/offeredGames';
import {selectGame} from '#/games/data/accounts/selectors';

/**
 * Loads the ways to link a game, and the game's children that aren't linked yet. A game without
 * platforms and fields is linked through its children. Only the list of all games contains the
 * children, so `game` is undefined until that list is loaded.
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
