import {createDomain, createSingletonState} from '#/core/requests/createDomain';
import {createMutation} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';

const DOMAIN = 'emailVerification';

/** Sends the user an e-mail with a code, which `verifyEmail` then checks. */
export const askForVerificationEmail = createMutation(
  DOMAIN,
  'askForVerificationEmail',
  extractPayload(api.askForVerificationEmail),
  {secretArgs: ['captchaToken']},
);

export const verifyEmail = createMutation(DOMAIN, 'verifyEmail', extractPayload(api.verifyEmail), {
  secretArgs: ['code'],
});

/** Only the status of both requests. `session` contains whether the e-mail address is verified. */
export const emailVerification = createDomain(DOMAIN, createSingletonState(null))
  .addRequest(askForVerificationEmail, {success: false})
  .addRequest(verifyEmail, {success: false});
