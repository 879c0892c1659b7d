/*
 * Stores the loaded stats configurations as entities, filled by the request that is registered
 * here.
 */
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import type {StatsConfig} from '../types';
import {getGameStatsConfig} from './requests';

export const gameStatsConfig = createDomain(
  'gameStatsConfig',
  createEntitiesState<StatsConfig>(),
).addRequest(getGameStatsConfig);
