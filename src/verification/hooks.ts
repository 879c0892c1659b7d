import {askForVerificationEmail, verifyEmail} from '#/auth/account/emailVerification';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';

export const useAskForVerificationEmail = createUseDispatchableRequestHook(askForVerificationEmail);

/**
 * Sends the code from the verification email. The hook in `useVerifyEmail.ts` has the same name,
 * but requests that email.
 */
export const useVerifyEmail = createUseDispatchableRequestHook(verifyEmail);
