/*
 * Connects the request for a game's stats configuration to React, with one hook for each way of
 * starting it.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import type {StatsConfig} from '../types';
import {getGameStatsConfig} from './requests';

/**
 * Shared by both hooks, so they read the same entity for the same request.
 */
const selectConfig = createSelectEntityByRequest<StatsConfig>();

export const useGetGameStatsConfig = createUseRequestHook(getGameStatsConfig, selectConfig);
export const useDispatchableGetGameStatsConfig = createUseDispatchableRequestHook(
  getGameStatsConfig,
  selectConfig,
);
