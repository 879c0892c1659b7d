/*
 * Connects the account requests to React hooks and pairs each request with a selector that
 * computes the hook's `data`. The slice stores ids or a URL as the `result` of a request, and the
 * selectors look up the records for these ids in the singleton entity that all requests share.
 * Linking hooks deliver at most the URL of a page to continue on. The outcome comes through a
 * socket event, which the last two hooks listen for.
 */
import {getOwn} from '#/core/records';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {createSelectSingletonEntity, type DataSelector} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import {userAccountOperationFailed, userAccountOperationSuccess} from './events';
import * as requests from './requests';
import type {AccountIntegration, Platform, RegistrationGame} from './types';

/** Selects the object that contains all games and platforms. */
const selectAccountIntegration = createSelectSingletonEntity<AccountIntegration>();

/**
 * The slice stores arrays as the result of list requests, so anything but a string gives undefined
 * here.
 */
const selectStringResult: DataSelector<string> = (_, record) =>
  typeof record?.result === 'string' ? record.result : undefined;

/**
 * Ids without a stored game are skipped, because `flatMap` flattens the `[]` away: the result
 * `['a', 'b']` with only `a` in the store gives one game. Undefined means that there is no result
 * yet, which differs from an empty list.
 */
const selectGames: DataSelector<RegistrationGame[]> = (slice, record) =>
  Array.isArray(record?.result)
    ? record.result.flatMap(id => getOwn(selectAccountIntegration(slice)?.games, id) ?? [])
    : undefined;

/**
 * The result is the platform's id, which the slice sets when `getPlatform` succeeds.
 */
const selectPlatform: DataSelector<Platform> = (slice, record) =>
  getOwn(selectAccountIntegration(slice)?.platforms, selectStringResult(slice, record));

/**
 * Ignores the record, so the list has all platforms in the store, including those that
 * `getPlatform` loaded, and is empty rather than undefined before anything is loaded. The filter
 * is needed because `getPlatform` can succeed without a payload, and its handler then passes
 * undefined as the platform's record.
 */
const selectPlatforms: DataSelector<Platform[]> = slice =>
  Object.values(selectAccountIntegration(slice)?.platforms ?? {}).filter(Boolean);

/**
 * Creates a hook that starts an operation, such as linking a game. If the player must continue on a
 * web page, `data` is the URL of that page.
 */
const createOperationHook = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, selectStringResult);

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

export const useRegisterGame = createOperationHook(requests.registerGame);
export const useRegisterPlatform = createOperationHook(requests.registerPlatform);
export const useDeletePlatform = createOperationHook(requests.deletePlatform);
export const useRefreshPlatform = createOperationHook(requests.refreshPlatform);
export const useRedirectPlatform = createOperationHook(requests.redirectPlatform);
export const useRefreshGame = createOperationHook(requests.refreshGame);
export const useRefreshElo = createOperationHook(requests.refreshElo);
export const useUpdateGameProfile = createOperationHook(requests.updateGameProfile);
export const useUpdateGameStats = createOperationHook(requests.updateGameStats);

/**
 * These two react to socket events rather than to the response of a request, because a successful
 * response doesn't say yet whether the account was linked.
 */
export const useGameRegistrationSuccess = createUseSocketActionHook(userAccountOperationSuccess);
export const useGameRegistrationFailed = createUseSocketActionHook(userAccountOperationFailed);
