/*
 * Connects an event of the user's private realtime channel to an action of `auth`.
 */
import {getUserAccountVerificationRequired} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

export const userAccountVerificationRequired = createSocketAction(
  'auth',
  'userAccountVerificationRequired',
  getUserAccountVerificationRequired,
);
