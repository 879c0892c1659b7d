import {
  getUserSubscriptionPaused,
  getUserSubscriptionsUpdate,
} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

/** This event contains all memberships of the user, not only the changed ones. */
export const membershipsUpdated = createSocketAction(
  'memberships_next',
  'membershipsUpdated',
  getUserSubscriptionsUpdate,
);

export const membershipPaused = createSocketAction(
  'memberships_next',
  'membershipPaused',
  getUserSubscriptionPaused,
);
