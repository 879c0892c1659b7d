import type {Call, Router} from '../http';
import type {World} from '../world/world';

const FOLLOWSHIP = '/recommender/v1/followship/:id';

export function addFollowshipService(router: Router, world: World): void {
  const {follows} = world;

  const answer = (change?: 'add' | 'delete') => (call: Call) => {
    const id = call.params.id ?? '';
    const followed = follows.of(world.caller(call).id);
    if (change) followed[change](id);
    const payload = {id, following: followed.has(id), followersCount: follows.countFollowers(id)};
    return {body: {payload}};
  };
  router.get(FOLLOWSHIP, answer());
  router.post(FOLLOWSHIP, answer('add'));
  router.delete(FOLLOWSHIP, answer('delete'));
}
