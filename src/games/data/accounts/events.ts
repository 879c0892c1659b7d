import {
  getUserAccountOperationFailed,
  getUserAccountOperationSuccess,
} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

/** The `session` slice also handles this event and stores the linked account. */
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
