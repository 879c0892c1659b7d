/*
 * Binds the membership requests and the socket action to React hooks. The hooks that load data
 * pair a request with a selector that finds the stored result of that request, while the join and
 * leave hooks are created from the mutation alone. What the hooks read is written by the reducers
 * of the hubMemberships_next slice.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {hubUserLeft} from './events';
import {getHubMembers, getHubMembership, getHubMemberships, joinHub, leaveHub} from './requests';
import type {HubMembership} from './types';

/**
 * One selector serves the three list hooks, since each of these requests yields a list of
 * memberships.
 */
const selectRequestedMemberships = createSelectEntityListByRequest<HubMembership>();

export const useGetHubMembership = createUseRequestHook(
  getHubMembership,
  createSelectEntityByRequest<HubMembership>(),
);
export const useGetHubMemberships = createUseRequestHook(
  getHubMemberships,
  selectRequestedMemberships,
);
/**
 * Uses the same request and selector as useGetHubMemberships, but through the hook factory for
 * loading more pages.
 */
export const useGetHubMembershipsWithLoadMore = createUseLoadMoreRequestHook(
  getHubMemberships,
  selectRequestedMemberships,
);
export const useGetHubMembers = createUseRequestHook(getHubMembers, selectRequestedMemberships);
export const useDispatchableJoinHub = createUseDispatchableRequestHook(joinHub);
export const useDispatchableLeaveHub = createUseDispatchableRequestHook(leaveHub);
export const useHubUserLeft = createUseSocketActionHook(hubUserLeft);
