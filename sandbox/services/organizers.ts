/*
 * Registers read routes for organizers, spaces and rules, with every handler wrapped by
 * `requireAuth`. Single objects are looked up by the id in the path. The info route instead
 * filters the full list by the guids in the body, so unknown guids are simply left out.
 */
import type {Router} from '../http';
import {getRules} from '../world/rules';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';

export function addOrganizersServices(router: Router, world: World): void {
  const {organizers} = world;
  const requireAuth = createRequireAuth(world);

  router.get(
    '/organizers/v1/organizer/:id',
    requireAuth(({params}) => organizers.get(params.id ?? '')),
  );
  router.post(
    '/organizers/v1/organizer/info',
    requireAuth(({body}) => ({
      items: organizers.allOrganizers.filter(({guid}) => body.guids.includes(guid)),
    })),
  );
  router.get(
    '/spaces/v1/spaces/:id',
    requireAuth(({params}) => organizers.getSpace(params.id ?? '')),
  );
  router.get(
    '/rules/v1/rules/:id',
    requireAuth(({params}) => getRules(params.id ?? '', world.url)),
  );
}
