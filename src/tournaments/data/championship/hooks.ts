/*
 * Turns the championship requests and socket actions into React hooks. Each request hook pairs a
 * request with a selector that picks the result for that request, where the result consists of
 * championships. The hooks are created once at module level, so components share the same
 * selectors.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {championshipParticipantsUpdated, championshipUpdated} from './events';
import {
  cancelChampionship,
  copyChampionshipSettings,
  createChampionship,
  executeChampionshipCommand,
  getChampionship,
  getChampionships,
  startChampionship,
  updateChampionship,
} from './requests';
import type {Championship} from './types';

/**
 * Serves reading, creating and updating alike, since each of those requests yields a single
 * `Championship`.
 */
const selectChampionshipByRequest = createSelectEntityByRequest<Championship>();
const selectChampionshipsByRequest = createSelectEntityListByRequest<Championship>();

export const useGetChampionship = createUseRequestHook(
  getChampionship,
  selectChampionshipByRequest,
);
export const useGetChampionships = createUseLoadMoreRequestHook(
  getChampionships,
  selectChampionshipsByRequest,
);
/**
 * Uses the same request and selector as `useGetChampionships`, so a change to either one affects
 * both hooks.
 */
export const useDispatchableGetChampionships = createUseDispatchableRequestHook(
  getChampionships,
  selectChampionshipsByRequest,
);
export const useDispatchableCreateChampionship = createUseDispatchableRequestHook(
  createChampionship,
  selectChampionshipByRequest,
);
export const useDispatchableUpdateChampionship = createUseDispatchableRequestHook(
  updateChampionship,
  selectChampionshipByRequest,
);
/**
 * Passes no selector, because the response is typed `unknown` and so can't be read as a
 * championship.
 */
export const useDispatchableCopyChampionshipSettings =
  createUseDispatchableRequestHook(copyChampionshipSettings);
export const useDispatchableStartChampionship = createUseDispatchableRequestHook(startChampionship);
export const useDispatchableCancelChampionship =
  createUseDispatchableRequestHook(cancelChampionship);
export const useDispatchableExecuteChampionshipCommand = createUseDispatchableRequestHook(
  executeChampionshipCommand,
);

/**
 * These two depend on socket actions from the events module, not on requests.
 */
export const useChampionshipUpdated = createUseSocketActionHook(championshipUpdated);
export const useChampionshipParticipantsUpdated = createUseSocketActionHook(
  championshipParticipantsUpdated,
);
