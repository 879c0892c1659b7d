/*
 * Binds the organizer requests and the balance event to React hooks. The two get hooks are built
 * with the factory for requests, and the hooks for changes with the one for dispatchable requests.
 * Except for the balance hook, each is given a selector that finds the stored organizer or
 * organizers belonging to its request.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {organizerBalanceUpdated} from './events';
import * as requests from './requests';
import type {Organizer} from './types';

/**
 * Shared by all hooks whose request concerns a single organizer, including the sponsor hooks,
 * because a sponsor mutation is typed to return the whole organizer.
 */
const selectRequestedOrganizer = createSelectEntityByRequest<Organizer>();

export const useGetOrganizer = createUseRequestHook(
  requests.getOrganizerById,
  selectRequestedOrganizer,
);
export const useGetOrganizers = createUseRequestHook(
  requests.getOrganizers,
  createSelectEntityListByRequest<Organizer>(),
);
export const useCreateOrganizer = createUseDispatchableRequestHook(
  requests.createOrganizer,
  selectRequestedOrganizer,
);
export const useUpdateOrganizer = createUseDispatchableRequestHook(
  requests.updateOrganizer,
  selectRequestedOrganizer,
);
/**
 * The upload's response isn't an organizer, but the selector still looks up the organizer entity
 * for the request.
 */
export const useUpdateOrganizerAvatar = createUseDispatchableRequestHook(
  requests.updateOrganizerAvatar,
  selectRequestedOrganizer,
);
export const useUpdateOrganizerCover = createUseDispatchableRequestHook(
  requests.updateOrganizerCover,
  selectRequestedOrganizer,
);
export const useCreateOrganizerSponsor = createUseDispatchableRequestHook(
  requests.createOrganizerSponsor,
  selectRequestedOrganizer,
);
export const useUpdateOrganizerSponsor = createUseDispatchableRequestHook(
  requests.updateOrganizerSponsor,
  selectRequestedOrganizer,
);
export const useDeleteOrganizerSponsor = createUseDispatchableRequestHook(
  requests.deleteOrganizerSponsor,
  selectRequestedOrganizer,
);
/**
 * Takes no selector, since it is created from a socket action and not from a request.
 */
export const useOrganizerBalanceUpdated = createUseSocketActionHook(organizerBalanceUpdated);
