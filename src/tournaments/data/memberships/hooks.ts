/*
 * Connects the membership requests to React by pairing each request with a selector that reads its
 * result from the store. Three factories create the hooks: plain requests, lists that load more,
 * and requests that the component dispatches itself. Two shared selectors serve them all, one for
 * a single membership and one for a list, and the choice must match what the request returns.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import * as requests from './requests';
import type {ChampionshipMembership} from './types';

const selectMembershipByRequest = createSelectEntityByRequest<ChampionshipMembership>();
const selectMembershipsByRequest = createSelectEntityListByRequest<ChampionshipMembership>();

export const useGetChampionshipMembership = createUseRequestHook(
  requests.getChampionshipMembership,
  selectMembershipByRequest,
);
export const useGetChampionshipMemberships = createUseRequestHook(
  requests.getChampionshipMemberships,
  selectMembershipsByRequest,
);
/**
 * Shares its request and selector with the hook above. Only the factory differs.
 */
export const useGetLoadMoreChampionshipMemberships = createUseLoadMoreRequestHook(
  requests.getChampionshipMemberships,
  selectMembershipsByRequest,
);
export const useGetUserChampionshipMemberships = createUseLoadMoreRequestHook(
  requests.getUserChampionshipMemberships,
  selectMembershipsByRequest,
);
/**
 * Gives a list, because the request returns all matching memberships of the user and not a single
 * one.
 */
export const useDispatchableGetUserChampionshipMembership = createUseDispatchableRequestHook(
  requests.getUserChampionshipMemberships,
  selectMembershipsByRequest,
);
export const useDeleteChampionshipMembership = createUseDispatchableRequestHook(
  requests.deleteChampionshipMembership,
  selectMembershipByRequest,
);
export const useUpdateChampionshipMembership = createUseDispatchableRequestHook(
  requests.updateChampionshipMembership,
  selectMembershipByRequest,
);
export const useCreateChampionshipMembership = createUseDispatchableRequestHook(
  requests.createChampionshipMembership,
  selectMembershipByRequest,
);
