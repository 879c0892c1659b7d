import {selectConnectedGames} from '#/auth/currentUser/games';
import {useAppSelector} from '#/core/store/hooks';
import {useGetActiveGames} from '#/games/data/config/hooks';
import {selectGames} from '#/users/data/user/selectors';

/** Those of a player's games that the app can show; without an id, of the signed-in player's. */
export function useVisibleGames(userId?: string) {
  const loading = useGetActiveGames({});
  const userGames = useAppSelector(state =>
    userId ? selectGames(state, {userId}) : selectConnectedGames(state),
  );
  const gameIds = Object.keys(userGames ?? {}).filter(id =>
    loading.data?.some(({game}) => game === id),
  );
  return {gameIds, loading};
}
