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

const one = createSelectEntityByRequest<Organizer>();

export const useGetOrganizer = createUseRequestHook(requests.getOrganizerById, one);
export const useGetOrganizers = createUseRequestHook(
  requests.getOrganizers,
  createSelectEntityListByRequest<Organizer>(),
);
export const useCreateOrganizer = createUseDispatchableRequestHook(requests.createOrganizer, one);
export const useUpdateOrganizer = createUseDispatchableRequestHook(requests.updateOrganizer, one);
export const useUpdateOrganizerAvatar = createUseDispatchableRequestHook(
  requests.updateOrganizerAvatar,
  one,
);
export const useUpdateOrganizerCover = createUseDispatchableRequestHook(
  requests.updateOrganizerCover,
  one,
);
export const useCreateOrganizerSponsor = createUseDispatchableRequestHook(
  requests.createOrganizerSponsor,
  one,
);
export const useUpdateOrganizerSponsor = createUseDispatchableRequestHook(
  requests.updateOrganizerSponsor,
  one,
);
export const useDeleteOrganizerSponsor = createUseDispatchableRequestHook(
  requests.deleteOrganizerSponsor,
  one,
);
export const useOrganizerBalanceUpdated = createUseSocketActionHook(organizerBalanceUpdated);
