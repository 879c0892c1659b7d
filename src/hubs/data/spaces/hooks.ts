/*
 * Provides the hook that requests a space when its caller decides to and selects the requested
 * space.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {getSpaceAction} from './requests';
import type {Space} from './types';

export const useDispatchableGetSpace = createUseDispatchableRequestHook(
  getSpaceAction,
  createSelectEntityByRequest<Space>(),
);
