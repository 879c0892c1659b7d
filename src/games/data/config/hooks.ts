import {selectConnectedGames} from '#/auth/currentUser/games';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {getGames} from './requests';
import {selectGamesWithFrontendConfigurationFromRequest} from './selectors';
import type {GameConfiguration} from './types';

const selectList = createSelectEntityListByRequest<GameConfiguration>();

export const useGetGames = createUseRequestHook(getGames, selectList);

/** The games that can be shown; an empty list before the first answer. */
export const useGetActiveGames = createUseRequestHook(getGames, (slice, record) =>
  selectGamesWithFrontendConfigurationFromRequest(selectList(slice, record)),
);

/** Those of them that the user has connected, in the account's order. */
export function useGetUserSessionGames(): GameConfiguration[] {
  const {data: games} = useGetActiveGames({});
  const connected = useAppSelector(selectConnectedGames);
  return Object.keys(connected ?? {}).flatMap(id => games?.find(({game}) => game === id) ?? []);
}
