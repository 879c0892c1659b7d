/*
 * Serves hubs and their memberships, and adds a button that takes the player out of a hub.
 * Handlers first resolve the hub from the path and then leave the work to `world.hubs`. Reading
 * needs a login at most, while joining and leaving act on the player that `world.authorizeOwner`
 * returns.
 */
import type {Control} from '../control';
import {type ApiRequest, HttpError, type Router} from '../http';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';
import {getPage} from './getPage';

const HUB = '/hubs/v1/hub/:hubId';
const MEMBERSHIP = `${HUB}/membership/:id`;

export function addHubsService(router: Router, world: World, control: Control): void {
  const {hubs} = world;
  const requireAuth = createRequireAuth(world);
  const getHub = ({params}: ApiRequest) => hubs.get(params.hubId ?? '');

  // Requires no login, because an invitation shows its hub before the player signs in.
  router.get(HUB, request => ({body: {payload: hubs.toRecord(getHub(request))}}));
  router.get(
    MEMBERSHIP,
    requireAuth(request => hubs.getMembership(getHub(request), request.params.id ?? '')),
  );
  router.post(
    MEMBERSHIP,
    requireAuth((request, player) => {
      hubs.join(getHub(request), world.authorizeOwner(request));
      // Read after joining, so the response shows the new membership.
      return hubs.getMembership(getHub(request), player.id);
    }),
  );
  router.delete(
    MEMBERSHIP,
    requireAuth(request => hubs.leave(getHub(request), world.authorizeOwner(request).id)),
  );
  router.get(
    `${HUB}/membership`,
    requireAuth(request => {
      const hub = getHub(request);
      // The page is cut before the mapping, so membership records are built just for the ids on
      // it.
      return {items: getPage([...hub.members], request).map(id => hubs.getMembership(hub, id))};
    }),
  );
  router.get(
    '/hubs/v1/user/:id/membership',
    requireAuth(request => {
      const {id} = world.getPlayer(request.params.id ?? '');
      const games = request.query.get('games')?.split(',');
      // Without a `games` parameter, `?? true` keeps every joined hub; with `games=a,b` only hubs
      // of these two games remain.
      const joined = hubs.getJoinedHubs(id).filter(({game}) => games?.includes(game) ?? true);
      return {items: getPage(joined, request).map(hub => hubs.getMembership(hub, id))};
    }),
  );

  control.addButton({
    group: 'Hubs',
    label: 'Remove me from a hub',
    path: 'hubs/kick',
    press(player) {
      // Takes the last hub of the list. For an empty list `at(-1)` gives undefined, which leads to
      // the 409 below.
      const hub = hubs.getJoinedHubs(player.id).at(-1);
      if (!hub) throw new HttpError(409, 'no_hub', `${player.nickname} is not in a hub`);
      hubs.leave(hub, player.id);
      return `${player.nickname} is no longer in ${hub.name}.`;
    },
  });
}
