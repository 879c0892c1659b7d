import {askForVerificationEmail, verifyEmail} from '#/auth/account/emailVerification';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';

export const useAskForVerificationEmail = createUseDispatchableRequestHook(askForVerificationEmail);

/** Sends the code from the verification email. */
export const useVerifyEmail = createUseDispatchableRequestHook(verifyEmail);
