import {askForVerificationEmail, verifyEmail} from '#/auth/account/emailVerification';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';

export const useAskForVerificationEmail = createUseDispatchableRequestHook(askForVerificationEmail);

/** Sends the code with which the player proves an e-mail address. */
export const useVerifyEmail = createUseDispatchableRequestHook(verifyEmail);
