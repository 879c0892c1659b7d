/*
 * Serves made-up player counts that fall with the square of a game's position in `GAMES`: 18437
 * for the first, 4609 for the second and 2049 for the third.
 */
import type {Router} from '../http';
import {GAMES} from '../world/story';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';

export function addPresenceService(router: Router, world: World): void {
  const requireAuth = createRequireAuth(world);
  router.get(
    '/user-presence/v1/count',
    requireAuth(() =>
      Object.values(GAMES).map(({id}, rank) => ({
        game: id,
        count: Math.round(18_437 / (rank + 1) ** 2),
      })),
    ),
  );
}
