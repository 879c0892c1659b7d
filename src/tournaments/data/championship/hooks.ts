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

const one = createSelectEntityByRequest<Championship>();
const list = createSelectEntityListByRequest<Championship>();

export const useGetChampionship = createUseRequestHook(getChampionship, one);
export const useGetChampionships = createUseLoadMoreRequestHook(getChampionships, list);
export const useDispatchableGetChampionships = createUseDispatchableRequestHook(
  getChampionships,
  list,
);
export const useDispatchableCreateChampionship = createUseDispatchableRequestHook(
  createChampionship,
  one,
);
export const useDispatchableUpdateChampionship = createUseDispatchableRequestHook(
  updateChampionship,
  one,
);
export const useDispatchableCopyChampionshipSettings =
  createUseDispatchableRequestHook(copyChampionshipSettings);
export const useDispatchableStartChampionship = createUseDispatchableRequestHook(startChampionship);
export const useDispatchableCancelChampionship =
  createUseDispatchableRequestHook(cancelChampionship);
export const useDispatchableExecuteChampionshipCommand = createUseDispatchableRequestHook(
  executeChampionshipCommand,
);

export const useChampionshipUpdated = createUseSocketActionHook(championshipUpdated);
export const useChampionshipParticipantsUpdated = createUseSocketActionHook(
  championshipParticipantsUpdated,
);
