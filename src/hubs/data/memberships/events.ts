/*
 * Binds the private channel's "hub user left" event to the hubMemberships_next domain, whose slice
 * then removes the membership.
 */
import {getHubUserLeftEvent} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

export const hubUserLeft = createSocketAction(
  'hubMemberships_next',
  'getHubUserLeft',
  getHubUserLeftEvent,
);
