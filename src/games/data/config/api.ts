import zelvanApi from '#/core/rest/zelvanApi';
import type {GameConfiguration, GamesFilter} from './types';

const config = zelvanApi.createEndpoint('/config', {convertResponseKeys: true});

interface GamesQuery {
  filter: GamesFilter | readonly GamesFilter[];
  /** Without it the answer holds every game. */
  game?: string;
}

export const getGames = ({filter, game}: GamesQuery) =>
  config.get<{payload: GameConfiguration[]}>('/v1/games', {
    params: {filter: [filter].flat().join(','), game},
    withAuth: false,
  });
