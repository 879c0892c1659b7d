import type {Control} from '../control';
import {type Call, Refusal, type Router} from '../http';
import type {World} from '../world/world';
import {pageOf} from './paging';
import {signedIn} from './signedIn';

const HUB = '/hubs/v1/hub/:hubId';
const MEMBERSHIP = `${HUB}/membership/:id`;

export function addHubsService(router: Router, world: World, control: Control): void {
  const {hubs} = world;
  const answer = signedIn(world);
  const hubOf = ({params}: Call) => hubs.get(params.hubId ?? '');

  // Open to all: the login page shows what an invitation leads to.
  router.get(HUB, call => ({body: {payload: hubs.record(hubOf(call))}}));
  router.get(
    MEMBERSHIP,
    answer(call => hubs.membership(hubOf(call), call.params.id ?? '')),
  );
  router.post(
    MEMBERSHIP,
    answer((call, player) => {
      hubs.join(hubOf(call), world.owner(call));
      return hubs.membership(hubOf(call), player.id);
    }),
  );
  router.delete(
    MEMBERSHIP,
    answer(call => hubs.leave(hubOf(call), world.owner(call).id)),
  );
  router.get(
    `${HUB}/membership`,
    answer(call => {
      const hub = hubOf(call);
      return {items: pageOf([...hub.members], call).map(id => hubs.membership(hub, id))};
    }),
  );
  router.get(
    '/hubs/v1/user/:id/membership',
    answer(call => {
      const {id} = world.player(call.params.id ?? '');
      const games = call.query.get('games')?.split(',');
      const joined = hubs.of(id).filter(({game}) => games?.includes(game) ?? true);
      return {items: pageOf(joined, call).map(hub => hubs.membership(hub, id))};
    }),
  );

  control.button({
    group: 'Hubs',
    label: 'Throw me out of a hub',
    path: 'hubs/kick',
    press(player) {
      const hub = hubs.of(player.id).at(-1);
      if (!hub) throw new Refusal(409, 'no_hub', `${player.nickname} is in no hub`);
      hubs.leave(hub, player.id);
      return `${player.nickname} is no longer in ${hub.name}.`;
    },
  });
}
