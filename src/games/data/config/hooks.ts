import {selectConnectedGames} from '#/auth/currentUser/games';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {getGames} from './requests';
import {selectGamesWithFrontendConfigurationFromRequest} from './selectors';
import type {GameConfiguration} from './types';

const selectList = createSelectEntityListByRequest<GameConfiguration>();

export const useGetGames = createUseRequestHook(getGames, selectList);

/**
 * Loads all games but returns only those with a `frontend` part. Games without that part can't be
 * shown, because they have no texts or images. The list is empty until the games are loaded.
 */
export const useGetActiveGames = createUseRequestHook(getGames, (slice, record) =>
  selectGamesWithFrontendConfigurationFromRequest(selectList(slice, record)),
);

/** Returns the games that the user has linked, in the same order as in the user's account. */
export function useGetUserSessionGames(): GameConfiguration[] {
  const {data: games} = useGetActiveGames({});
  const connected = useAppSelector(selectConnectedGames);
  return Object.keys(connected ?? {}).flatMap(id => games?.find(({game}) => game === id) ?? []);
}
