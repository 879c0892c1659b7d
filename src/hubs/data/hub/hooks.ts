import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import * as requests from './requests';
import type {Hub} from './types';

const one = createSelectEntityByRequest<Hub>();

export const useGetHub = createUseRequestHook(requests.getHub, one);
export const useGetOrganizerHubs = createUseLoadMoreRequestHook(
  requests.getOrganizerHubs,
  createSelectEntityListByRequest<Hub>(),
);
export const useCreateHub = createUseDispatchableRequestHook(requests.createHub, one);
export const useDispatchableUpdateHub = createUseDispatchableRequestHook(requests.updateHub, one);
export const useUpdateRoles = useDispatchableUpdateHub;
export const useDeleteHub = createUseDispatchableRequestHook(requests.deleteHub, one);
export const useUpdateHubAvatar = createUseDispatchableRequestHook(requests.updateHubAvatar, one);
export const useUpdateHubCover = createUseDispatchableRequestHook(requests.updateHubCover, one);
export const useUpdateHubFeaturingImage = createUseDispatchableRequestHook(
  requests.updateHubFeaturingImage,
  one,
);
