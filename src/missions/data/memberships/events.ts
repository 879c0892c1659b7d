import {
  getUserSubscriptionPaused,
  getUserSubscriptionsUpdate,
} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

/** Carries the user's whole list. */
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
