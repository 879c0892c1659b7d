import {
  getUserAccountOperationFailed,
  getUserAccountOperationSuccess,
} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

/**
 * Reports that an operation, such as linking a game, has succeeded. The `session` slice then stores
 * the linked account.
 */
export const userAccountOperationSuccess = createSocketAction(
  'accountIntegration',
  'userAccountOperationSuccess',
  getUserAccountOperationSuccess,
);

export const userAccountOperationFailed = createSocketAction(
  'accountIntegration',
  'userAccountOperationFailed',
  getUserAccountOperationFailed,
);
