import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {followEntity, getFollowship, unfollowEntity} from './requests';
import type {Followship} from './types';

const record = createSelectEntityByRequest<Followship>();

export const useGetFollowship = createUseRequestHook(getFollowship, record);
export const useFollowRequest = createUseDispatchableRequestHook(followEntity, record);
export const useUnfollowRequest = createUseDispatchableRequestHook(unfollowEntity, record);
