import {selectConnectedGames} from '#/auth/currentUser/games';
import {useAppSelector} from '#/core/store/hooks';
import {useGetActiveGames} from '#/games/data/config/hooks';
import {selectGames} from '#/users/data/user/selectors';

/**
 * Returns the player's games that are active on the platform. Without a `userId`, returns the games
 * of the signed-in player.
 */
export function useVisibleGames(userId?: string) {
  const request = useGetActiveGames({});
  const userGames = useAppSelector(state =>
    userId ? selectGames(state, {userId}) : selectConnectedGames(state),
  );
  const gameIds = Object.keys(userGames ?? {}).filter(id =>
    request.data?.some(({game}) => game === id),
  );
  return {gameIds, request};
}
