/*
 * Fetches the configuration of one game or of all games, without authentication.
 */
import zelvanApi from '#/core/rest/zelvanApi';
import type {GameConfiguration, GamesFilter} from './types';

const config = zelvanApi.createEndpoint('/config', {convertResponseKeys: true});

interface GamesQuery {
  filter: GamesFilter | readonly GamesFilter[];
  /** Without a game, the response contains all games. */
  game?: string;
}

/**
 * `[filter].flat()` accepts both forms of `filter`: `'a'` is sent as `a`, and `['a', 'b']` as
 * `a,b`.
 */
export const getGames = ({filter, game}: GamesQuery) =>
  config.get<{payload: GameConfiguration[]}>('/v1/games', {
    params: {filter: [filter].flat().join(','), game},
    withAuth: false,
  });
