import type {Router} from '../http';
import {POSTS} from '../world/story';
import type {World} from '../world/world';

export function addPostsService(router: Router, world: World): void {
  router.get('/post/v1/posts/count', call => {
    world.caller(call);
    const isAuthor = call.query.get('profile_id') === world.demoPlayer.id;
    return {body: {count: isAuthor ? Object.keys(POSTS).length : 0}};
  });
}
