import type {Router} from '../http';
import {GAME_MODES, gameConfigurations} from '../world/games';
import type {World} from '../world/world';

export function addGamesServices(router: Router, world: World): void {
  router.get('/config/v1/games', ({query}) => {
    const parts = (query.get('filter') ?? '').split(',');
    const games = gameConfigurations(world.pictures)
      .filter(({game}) => game === (query.get('game') ?? game))
      .map(({core, frontend, ...game}) => ({
        ...game,
        ...(parts.includes('core') && {core}),
        ...(parts.includes('frontend') && {frontend}),
      }));
    return {body: {payload: games}};
  });

  router.get('/game-modes/v1/game-modes/public', call => {
    world.caller(call);
    const region = call.query.get('region');
    const modes = GAME_MODES.filter(
      ({game, regions}) => game === call.query.get('game') && (!region || regions.includes(region)),
    );
    return {body: {payload: modes}};
  });
}
