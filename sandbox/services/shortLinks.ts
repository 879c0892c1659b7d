import type {Router} from '../http';
import type {World} from '../world/world';

/** Adds short URLs that redirect to the long ones in `world.shortLinks`. */
export function addShortLinks(router: Router, world: World): void {
  for (const method of ['GET', 'HEAD']) {
    router.addRoute(method, '/go/:code', ({params}) => {
      const url = world.shortLinks.get(params.code ?? '');
      return url ? {status: 302, headers: {Location: url}} : {status: 404};
    });
  }
}
