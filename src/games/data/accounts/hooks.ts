import {getOwn} from '#/core/records';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {createSelectSingletonEntity, type DataSelector} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import {userAccountOperationFailed, userAccountOperationSuccess} from './events';
import * as requests from './requests';
import type {AccountIntegration, Platform, RegistrationGame} from './types';

const entityOf = createSelectSingletonEntity<AccountIntegration>();

const selectText: DataSelector<string> = (_, record) =>
  typeof record?.result === 'string' ? record.result : undefined;

const selectGames: DataSelector<RegistrationGame[]> = (slice, record) =>
  Array.isArray(record?.result)
    ? record.result.flatMap(id => getOwn(entityOf(slice)?.games, id) ?? [])
    : undefined;

const selectPlatform: DataSelector<Platform> = (slice, record) =>
  getOwn(entityOf(slice)?.platforms, selectText(slice, record));

const selectPlatforms: DataSelector<Platform[]> = slice =>
  Object.values(entityOf(slice)?.platforms ?? {}).filter(Boolean);

/** Its data is the address to open, where there is one. */
const bindOperation = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, selectText);

export const useGetGames = createUseRequestHook(requests.getGames, selectGames);
export const useDispatchableGetGames = createUseDispatchableRequestHook(
  requests.getGames,
  selectGames,
);
export const useGetPlatform = createUseRequestHook(requests.getPlatform, selectPlatform);
export const useDispatchableGetPlatforms = createUseDispatchableRequestHook(
  requests.getPlatforms,
  selectPlatforms,
);

export const useRegisterGame = bindOperation(requests.registerGame);
export const useRegisterPlatform = bindOperation(requests.registerPlatform);
export const useDeletePlatform = bindOperation(requests.deletePlatform);
export const useRefreshPlatform = bindOperation(requests.refreshPlatform);
export const useRedirectPlatform = bindOperation(requests.redirectPlatform);
export const useRefreshGame = bindOperation(requests.refreshGame);
export const useRefreshElo = bindOperation(requests.refreshElo);
export const useUpdateGameProfile = bindOperation(requests.updateGameProfile);
export const useUpdateGameStats = bindOperation(requests.updateGameStats);

export const useGameRegistrationSuccess = createUseSocketActionHook(userAccountOperationSuccess);
export const useGameRegistrationFailed = createUseSocketActionHook(userAccountOperationFailed);
