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
 * Loads all games and returns those that can be shown, because they have texts and images. The list
 * is empty until the games are loaded.
 */
export const useGetActiveGames = createUseRequestHook(getGames, (slice, record) =>
  selectGamesWithFrontendConfigurationFromRequest(selectList(slice, record)),
);

/** Returns the games that the user has linked, in the order of the user's account. */
export function useGetUserSessionGames(): GameConfiguration[] {
  const {data: games} = useGetActiveGames({});
  const connected = useAppSelector(selectConnectedGames);
  return Object.keys(connected ?? {}).flatMap(id => games?.find(({game}) => game === id) ?? []);
}
