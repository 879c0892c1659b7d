import {createDomain, emptySingleton} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';

const DOMAIN = 'emailVerification';

const options = {
  defaultOptions: {force: true},
  // Codes and captcha answers must not become part of a request's id.
  hashArguments: ({userId}: {userId: string}) => userId,
};

/** Sends the code with which the user proves an e-mail address. */
export const askForVerificationEmail = createRequest(
  DOMAIN,
  'askForVerificationEmail',
  extractPayload(api.askForVerificationEmail),
  options,
);

export const verifyEmail = createRequest(
  DOMAIN,
  'verifyEmail',
  extractPayload(api.verifyEmail),
  options,
);

/** How the two requests went. That the address is verified stands in the session. */
export const emailVerification = createDomain(DOMAIN, emptySingleton(null))
  .addRequest(askForVerificationEmail, {success: false})
  .addRequest(verifyEmail, {success: false});
