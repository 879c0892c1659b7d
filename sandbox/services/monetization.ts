/*
 * Serves memberships and products, and adds buttons that change the player's Premium membership or
 * nickname limit. All routes need a login, and `memberships` does the actual work, from building
 * records to renaming. Product routes search a list made once from `PRODUCTS`, whereas membership
 * data is requested anew on each call. The buttons act through the same `memberships` object, so
 * the routes see their changes.
 */
import type {Control} from '../control';
import {HttpError, type Router} from '../http';
import {PRODUCTS} from '../world/memberships';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';

export function addMonetizationService(router: Router, world: World, control: Control): void {
  const {memberships} = world;
  const requireAuth = createRequireAuth(world);
  const products = Object.values(PRODUCTS);

  router.get(
    '/monetization/v1/memberships',
    requireAuth(({query}, caller) => {
      // Without `entityType` this is null and all the caller's memberships are returned.
      const kind = query.get('entityType');
      // Responses never contain `paused`. The platform sends that field only in realtime events.
      return memberships
        .getRecords(caller)
        .filter(membership => !kind || membership.entityDetails.entityId.type === kind)
        .map(({paused: _, ...membership}) => membership);
    }),
  );
  // The summary belongs to the player in the path, who may be someone other than the caller.
  router.get(
    '/monetization/v1/memberships/:id/summary',
    requireAuth(({params}) => memberships.getSummaries(world.getPlayer(params.id ?? ''))),
  );
  router.put(
    '/monetization/v1/benefits/nickname',
    requireAuth(({body}, caller) => memberships.rename(caller, body.nickname)),
  );
  // Lists only the products of the owner in `entityId`. Without that parameter the comparison is
  // with null, so no product whose owner has an id matches.
  router.get(
    '/monetization/v2/products',
    requireAuth(({query}) =>
      products
        .filter(({owner}) => owner.id === query.get('entityId'))
        .map(product => memberships.toProductRecord(product)),
    ),
  );
  router.get(
    '/monetization/v1/products/:id',
    requireAuth(({params}) => {
      const product = products.find(({productId}) => productId === params.id);
      // `find` gives undefined for an unknown id, so this must come before the record is built.
      if (!product) throw new HttpError(404, 'product_not_found', 'No such product');
      return memberships.toProductRecord(product);
    }),
  );

  const group = 'Memberships';
  control.addButton({
    group,
    label: 'Buy or end my Premium membership',
    path: 'memberships/toggle',
    press: player => {
      // Read once before the change, because the message below describes the switch from the old
      // state. Asking again after `buy` or `end` would turn the wording around.
      const hasPremium = memberships.has(player, PRODUCTS.premium);
      if (hasPremium) memberships.end(player, PRODUCTS.premium);
      else memberships.buy(player, PRODUCTS.premium);
      return `${player.nickname} ${hasPremium ? 'no longer has' : 'now has'} Premium.`;
    },
  });
  control.addButton({
    group,
    label: 'Pause my Premium membership',
    path: 'memberships/pause',
    press: player => {
      memberships.pause(player, PRODUCTS.premium);
      return `The Premium membership of ${player.nickname} is paused.`;
    },
  });
  control.addButton({
    group,
    label: 'Let me change my nickname again',
    path: 'memberships/allow-rename',
    press: player => {
      memberships.allowRename(player);
      return `${player.nickname} can change the nickname without waiting.`;
    },
  });
}
