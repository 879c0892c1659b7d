import {
  getUserSubscriptionPaused,
  getUserSubscriptionsUpdate,
} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

/** This event contains all memberships of the user, so it replaces the stored ones. */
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
