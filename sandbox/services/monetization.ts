import type {Control} from '../control';
import {Refusal, type Router} from '../http';
import {PRODUCTS} from '../world/memberships';
import type {World} from '../world/world';
import {signedIn} from './signedIn';

export function addMonetizationService(router: Router, world: World, control: Control): void {
  const {memberships} = world;
  const answer = signedIn(world);
  const products = Object.values(PRODUCTS);

  router.get(
    '/monetization/v1/memberships',
    answer(({query}, caller) => {
      const kind = query.get('entityType');
      // Only a push tells of a pause.
      return memberships
        .records(caller)
        .filter(held => !kind || held.entityDetails.entityId.type === kind)
        .map(({paused: _, ...held}) => held);
    }),
  );
  router.get(
    '/monetization/v1/memberships/:id/summary',
    answer(({params}) => memberships.summaries(world.player(params.id ?? ''))),
  );
  router.put(
    '/monetization/v1/benefits/nickname',
    answer(({body}, caller) => memberships.rename(caller, body.nickname)),
  );
  router.get(
    '/monetization/v2/products',
    answer(({query}) =>
      products
        .filter(({owner}) => owner.id === query.get('entityId'))
        .map(product => memberships.productRecord(product)),
    ),
  );
  router.get(
    '/monetization/v1/products/:id',
    answer(({params}) => {
      const product = products.find(({productId}) => productId === params.id);
      if (!product) throw new Refusal(404, 'product_not_found', 'No such product');
      return memberships.productRecord(product);
    }),
  );

  const group = 'Memberships';
  control.button({
    group,
    label: 'Buy or end Premium',
    path: 'memberships/toggle',
    press: player => {
      const hasIt = memberships.has(player, PRODUCTS.premium);
      if (hasIt) memberships.end(player, PRODUCTS.premium);
      else memberships.buy(player, PRODUCTS.premium);
      return `${player.nickname} ${hasIt ? 'no longer has' : 'now has'} Premium.`;
    },
  });
  control.button({
    group,
    label: 'Pause Premium',
    path: 'memberships/pause',
    press: player => {
      memberships.pause(player, PRODUCTS.premium);
      return `The Premium of ${player.nickname} is paused.`;
    },
  });
  control.button({
    group,
    label: 'Allow a new nickname',
    path: 'memberships/allow-rename',
    press: player => {
      memberships.allowRename(player);
      return `${player.nickname} need not wait to change the nickname.`;
    },
  });
}
