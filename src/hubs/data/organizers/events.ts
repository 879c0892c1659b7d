/*
 * Binds the private channel's balance event to the organizers domain as a socket action.
 */
import {getOrganizerBalanceUpdated} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

export const organizerBalanceUpdated = createSocketAction(
  'organizers',
  'organizerBalanceUpdated',
  getOrganizerBalanceUpdated,
);
