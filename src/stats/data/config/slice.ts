import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import type {StatsConfig} from '../types';
import {getGameStatsConfig} from './requests';

export const gameStatsConfig = createDomain(
  'gameStatsConfig',
  emptyEntities<StatsConfig>(),
).addRequest(getGameStatsConfig);
