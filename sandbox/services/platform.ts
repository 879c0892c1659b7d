import type {Router} from '../http';
import type {World} from '../world/world';

/** Adds the server's clock and the feature flags. */
export function addPlatformServices(router: Router, world: World): void {
  router.get('/time', () => ({
    body: {payload: {unix_time: Math.floor(world.now() / 1000)}},
  }));
  router.get('/flags/v1/eval', () => ({body: {payload: world.flags}}));
}
