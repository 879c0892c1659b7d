/*
 * Turns the calls from `api.ts` into mutations of the `auth` domain, which the rest of the app can
 * dispatch. Where the result matters, a wrapper first reduces the response to its data or payload;
 * the social logins use `requireBody` for this, so that an empty response counts as a failure.
 */
import type {AxiosResponse} from 'axios';
import type {SessionRecord} from '#/auth/session/types';
import {createMutation} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';

/** Creates a mutation whose arguments are secret, so they never appear in actions or logs. */
const createSecretMutation = <A = void, R = unknown>(
  event: string,
  call: (args: A) => Promise<R>,
) => createMutation<A, R>('auth', event, call, {secretArgs: 'all'});

/** Rejects a social login if its response has no body, because then nobody was signed in. */
const requireBody =
  <A>(send: (args: A) => Promise<AxiosResponse>) =>
  async (args: A) => {
    const response = await send(args);
    // Throws the response and not a new error, so that the failed action still carries its status,
    // for example 204.
    if (!response.data || response.status === 204) throw response;
    return response.data;
  };

export const authWithPassword = createSecretMutation(
  'authWithPassword',
  extractData(api.authWithPassword),
);
/** Stores an account that the caller has already fetched. This mutation sends no request. */
export const preAuthWithAccessToken = createSecretMutation(
  'preAuthWithAccessToken',
  async ({session}: {accessToken: string; session: SessionRecord}) => session,
);
/**
 * Needs no extraction, because `api.authWithAccessToken` already returns the payload.
 */
export const authWithAccessToken = createSecretMutation(
  'authWithAccessToken',
  ({accessToken}: {accessToken: string}) => api.authWithAccessToken(accessToken),
);
export const authWithAuthCode = createSecretMutation(
  'authWithAuthCode',
  extractData(api.authWithAuthCode),
);
export const authWithRefreshToken = createSecretMutation(
  'authWithRefreshToken',
  extractData(api.authWithRefreshToken),
);
/**
 * Sends the same request as `authWithRefreshToken`, but under its own event name, so that the
 * actions of the two can be told apart.
 */
export const refreshAccessToken = createSecretMutation(
  'refreshAccessToken',
  extractData(api.authWithRefreshToken),
);
/**
 * Takes the `payload` out of the body, whereas the OAuth requests above use the body as a whole.
 */
export const authWithConfig = createSecretMutation(
  'authWithConfig',
  extractPayload(api.authWithConfig),
);
export const authWithFacebook = createSecretMutation(
  'authWithFacebook',
  requireBody(api.authWithFacebook),
);
export const authWithGoogle = createSecretMutation(
  'authWithGoogle',
  requireBody(api.authWithGoogle),
);
export const logout = createSecretMutation('logout', api.logout);

export const enableTwoFactorAuth = createSecretMutation(
  'enableTwoFactorAuth',
  extractData(api.enableTwoFactorAuth),
);
/**
 * The result is the unreduced response here, unlike in `enableTwoFactorAuth`. The same applies to
 * `disableTwoFactorAuth` and `logout`.
 */
export const confirmTwoFactorAuth = createSecretMutation(
  'confirmTwoFactorAuth',
  api.confirmTwoFactorAuth,
);
export const disableTwoFactorAuth = createSecretMutation(
  'disableTwoFactorAuth',
  api.disableTwoFactorAuth,
);
export const getAuthBackupCodes = createSecretMutation(
  'getAuthBackupCodes',
  extractData(api.getAuthBackupCodes),
);
