import type {Router} from '../http';
import {ruleSet} from '../world/rules';
import type {World} from '../world/world';
import {signedIn} from './signedIn';

export function addOrganizersServices(router: Router, world: World): void {
  const {organizers} = world;
  const answer = signedIn(world);

  router.get(
    '/organizers/v1/organizer/:id',
    answer(({params}) => organizers.get(params.id ?? '')),
  );
  router.post(
    '/organizers/v1/organizer/info',
    answer(({body}) => ({items: organizers.all.filter(({guid}) => body.guids.includes(guid))})),
  );
  router.get(
    '/spaces/v1/spaces/:id',
    answer(({params}) => organizers.space(params.id ?? '')),
  );
  router.get(
    '/rules/v1/rules/:id',
    answer(({params}) => ruleSet(params.id ?? '')),
  );
}
