/*
 * Connects the invitation requests to React components. Looking up a code uses a request hook,
 * while creating and accepting are dispatched by the component.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {acceptInvite, createInvite, getInviteByCode} from './requests';
import type {InviteRecord} from './types';

/**
 * Finds the invitation by the request's result, which serves as the key of the stored entity.
 */
const selectRequestedInvite = createSelectEntityByRequest<InviteRecord>();

/** Returns only the state of the request. To read the invitation, use `selectInviteByCode`. */
export const useGetInviteByCode = createUseRequestHook(getInviteByCode, selectRequestedInvite);
export const useDispatchableCreateInvite = createUseDispatchableRequestHook(
  createInvite,
  selectRequestedInvite,
);
export const useDispatchableAcceptInvite = createUseDispatchableRequestHook(
  acceptInvite,
  selectRequestedInvite,
);
