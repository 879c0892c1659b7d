import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import * as requests from './requests';
import type {ChampionshipMembership} from './types';

const one = createSelectEntityByRequest<ChampionshipMembership>();
const list = createSelectEntityListByRequest<ChampionshipMembership>();

export const useGetChampionshipMembership = createUseRequestHook(
  requests.getChampionshipMembership,
  one,
);
export const useGetChampionshipMemberships = createUseRequestHook(
  requests.getChampionshipMemberships,
  list,
);
export const useGetLoadMoreChampionshipMemberships = createUseLoadMoreRequestHook(
  requests.getChampionshipMemberships,
  list,
);
export const useGetUserChampionshipMemberships = createUseLoadMoreRequestHook(
  requests.getUserChampionshipMemberships,
  list,
);
export const useDispatchableGetUserChampionshipMembership = createUseDispatchableRequestHook(
  requests.getUserChampionshipMemberships,
  list,
);
export const useDeleteChampionshipMembership = createUseDispatchableRequestHook(
  requests.deleteChampionshipMembership,
  one,
);
export const useUpdateChampionshipMembership = createUseDispatchableRequestHook(
  requests.updateChampionshipMembership,
  one,
);
export const useCreateChampionshipMembership = createUseDispatchableRequestHook(
  requests.createChampionshipMembership,
  one,
);
