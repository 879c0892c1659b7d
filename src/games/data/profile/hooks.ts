/*
 * Gives components a hook that dispatches a region change on demand and selects the resulting game
 * profile from the store.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {updateGameRegion} from './requests';
import type {GameProfileResponse} from './types';

export const useUpdateRegion = createUseDispatchableRequestHook(
  updateGameRegion,
  createSelectEntityByRequest<GameProfileResponse>(),
);
