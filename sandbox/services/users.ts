import type {Router} from '../http';
import type {World} from '../world/world';

export function addUsersService(router: Router, world: World): void {
  router.get('/users/v1/sessions/me', call => ({body: {payload: world.caller(call)}}));
}
