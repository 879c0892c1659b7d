/*
 * Serves the game configurations without a login and the public game modes with one, both narrowed
 * by query parameters.
 */
import type {Router} from '../http';
import {GAME_MODES, getGameConfigurations} from '../world/games';
import type {World} from '../world/world';

export function addGamesServices(router: Router, world: World): void {
  router.get('/config/v1/games', ({query}) => {
    // `core` and `frontend` are left out unless the filter names them: `filter=core` adds only
    // `core`.
    const requestedParts = (query.get('filter') ?? '').split(',');
    // Without a `game` parameter each game is compared with itself, so all of them stay.
    const games = getGameConfigurations(world.pictures)
      .filter(({game}) => game === (query.get('game') ?? game))
      .map(({core, frontend, ...game}) => ({
        ...game,
        ...(requestedParts.includes('core') && {core}),
        ...(requestedParts.includes('frontend') && {frontend}),
      }));
    return {body: {payload: games}};
  });

  router.get('/game-modes/v1/game-modes/public', request => {
    world.authenticate(request);
    const region = request.query.get('region');
    const modes = GAME_MODES.filter(
      ({game, regions}) =>
        game === request.query.get('game') && (!region || regions.includes(region)),
    );
    return {body: {payload: modes}};
  });
}
