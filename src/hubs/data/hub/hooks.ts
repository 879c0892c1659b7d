/*
 * Connects the hub requests to React components. Each hook pairs a request with a selector that
 * reads the stored result: a single hub, or a list that is loaded page by page for organizers. The
 * hooks for changes hand the request to the component, which dispatches it when needed.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import * as requests from './requests';
import type {Hub} from './types';

/**
 * Shared by all hooks here that return one hub, because their requests all resolve to a stored
 * `Hub`.
 */
const selectRequestedHub = createSelectEntityByRequest<Hub>();

export const useGetHub = createUseRequestHook(requests.getHub, selectRequestedHub);
export const useGetOrganizerHubs = createUseLoadMoreRequestHook(
  requests.getOrganizerHubs,
  createSelectEntityListByRequest<Hub>(),
);
export const useCreateHub = createUseDispatchableRequestHook(
  requests.createHub,
  selectRequestedHub,
);
export const useDispatchableUpdateHub = createUseDispatchableRequestHook(
  requests.updateHub,
  selectRequestedHub,
);
/**
 * Roles are a field of the hub, so changing them is an ordinary hub update.
 */
export const useUpdateRoles = useDispatchableUpdateHub;
export const useDeleteHub = createUseDispatchableRequestHook(
  requests.deleteHub,
  selectRequestedHub,
);
export const useUpdateHubAvatar = createUseDispatchableRequestHook(
  requests.updateHubAvatar,
  selectRequestedHub,
);
export const useUpdateHubCover = createUseDispatchableRequestHook(
  requests.updateHubCover,
  selectRequestedHub,
);
export const useUpdateHubFeaturingImage = createUseDispatchableRequestHook(
  requests.updateHubFeaturingImage,
  selectRequestedHub,
);
