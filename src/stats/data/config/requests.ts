/*
 * Defines the request that loads a game's stats configuration, which the slice and the hooks
 * share.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractData} from '#/core/rest/extract';
import {getGameStatConfig} from '../api';
import type {StatsConfig} from '../types';

export const getGameStatsConfig = createRequest(
  'gameStatsConfig',
  'getGameStatsConfig',
  extractData<{gameId: string}, StatsConfig>(({gameId}) => getGameStatConfig(gameId)),
);
