import {createDomain, createSingletonState} from '#/core/requests/createDomain';
import {createMutation} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';

const DOMAIN = 'emailVerification';

/** Sends the code with which the user proves an e-mail address. */
export const askForVerificationEmail = createMutation(
  DOMAIN,
  'askForVerificationEmail',
  extractPayload(api.askForVerificationEmail),
  {secretArgs: ['captchaToken']},
);

export const verifyEmail = createMutation(DOMAIN, 'verifyEmail', extractPayload(api.verifyEmail), {
  secretArgs: ['code'],
});

/** How the two requests went. That the address is verified stands in the session. */
export const emailVerification = createDomain(DOMAIN, createSingletonState(null))
  .addRequest(askForVerificationEmail, {success: false})
  .addRequest(verifyEmail, {success: false});
