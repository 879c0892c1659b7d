/*
 * Defines the socket action through which the tokens slice receives added tickets.
 */
import {getUserTicketAdded} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

export const userTicketAdded = createSocketAction(
  'monetizationTokens',
  'userTicketAdded',
  getUserTicketAdded,
);
