import type {AxiosResponse} from 'axios';
import type {SessionRecord} from '#/auth/session/types';
import {createWrite} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';

/** These take passwords, codes and tokens. */
const secretWrite = <A = void, R = unknown>(event: string, call: (args: A) => Promise<R>) =>
  createWrite<A, R>('auth', event, call, {secretArgs: 'all'});

/** A social login without a body, or answered 204, has signed nobody in. */
const bodyOrFailure =
  <A>(send: (args: A) => Promise<AxiosResponse>) =>
  async (args: A) => {
    const response = await send(args);
    if (!response.data || response.status === 204) throw response;
    return response.data;
  };

export const authWithPassword = secretWrite('authWithPassword', extractData(api.authWithPassword));
/** For somebody whose token and session are both at hand. */
export const preAuthWithAccessToken = secretWrite(
  'preAuthWithAccessToken',
  async ({session}: {accessToken: string; session: SessionRecord}) => session,
);
export const authWithAccessToken = secretWrite(
  'authWithAccessToken',
  ({accessToken}: {accessToken: string}) => api.authWithAccessToken(accessToken),
);
export const authWithAuthCode = secretWrite('authWithAuthCode', extractData(api.authWithAuthCode));
export const authWithRefreshToken = secretWrite(
  'authWithRefreshToken',
  extractData(api.authWithRefreshToken),
);
export const refreshAccessToken = secretWrite(
  'refreshAccessToken',
  extractData(api.authWithRefreshToken),
);
export const authWithConfig = secretWrite('authWithConfig', extractPayload(api.authWithConfig));
export const authWithFacebook = secretWrite(
  'authWithFacebook',
  bodyOrFailure(api.authWithFacebook),
);
export const authWithGoogle = secretWrite('authWithGoogle', bodyOrFailure(api.authWithGoogle));
export const logout = secretWrite('logout', api.logout);

export const enableTwoFactorAuth = secretWrite(
  'enableTwoFactorAuth',
  extractData(api.enableTwoFactorAuth),
);
export const confirmTwoFactorAuth = secretWrite('confirmTwoFactorAuth', api.confirmTwoFactorAuth);
export const disableTwoFactorAuth = secretWrite('disableTwoFactorAuth', api.disableTwoFactorAuth);
export const getAuthBackupCodes = secretWrite(
  'getAuthBackupCodes',
  extractData(api.getAuthBackupCodes),
);
