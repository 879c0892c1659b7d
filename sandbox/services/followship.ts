/*
 * Gives the three routes one handler, which applies an optional change to the caller's followed
 * ids and then reports the resulting state.
 */
import type {ApiRequest, Router} from '../http';
import type {World} from '../world/world';

const FOLLOWSHIP = '/recommender/v1/followship/:id';

export function addFollowshipService(router: Router, world: World): void {
  const {follows} = world;

  const createHandler = (change?: 'add' | 'delete') => (request: ApiRequest) => {
    const id = request.params.id ?? '';
    const followedIds = follows.getFollowedIds(world.authenticate(request).id);
    // Must run before the payload is built, so that `following` and `followersCount` are read
    // after a POST or DELETE.
    if (change) followedIds[change](id);
    const payload = {
      id,
      following: followedIds.has(id),
      followersCount: follows.countFollowers(id),
    };
    return {body: {payload}};
  };
  router.get(FOLLOWSHIP, createHandler());
  router.post(FOLLOWSHIP, createHandler('add'));
  router.delete(FOLLOWSHIP, createHandler('delete'));
}
