/*
 * Provides a hook that runs `getMatchStats` and reads the stored rounds of the match that was
 * requested.
 */
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import type {RoundStats} from '../types';
import {getMatchStats} from './requests';

export const useGetMatchStats = createUseRequestHook(
  getMatchStats,
  createSelectEntityByRequest<RoundStats[]>(),
);
