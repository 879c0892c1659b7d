/*
 * Declares the request that loads game configurations, with both the core and the frontend part,
 * optionally for one `game`.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import {type GameConfiguration, GamesFilter} from './types';

export const getGames = createRequest(
  'games',
  'getGames',
  extractPayload<{game?: string}, GameConfiguration[]>(({game}) =>
    api.getGames({filter: GamesFilter.All, game}),
  ),
);
