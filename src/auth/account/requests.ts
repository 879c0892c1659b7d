import type {AxiosResponse} from 'axios';
import type {SessionRecord} from '#/auth/session/types';
import {createRequest} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';

/** These take passwords, codes and tokens, which must not become part of a request's id. */
const hashArguments = () => '';
const alwaysSent = {hashArguments, defaultOptions: {force: true}};
const neverFresh = {hashArguments, defaultOptions: {staleTime: 0}};

/** A social login without a body, or answered 204, has signed nobody in. */
const bodyOrFailure =
  <A>(send: (args: A) => Promise<AxiosResponse>) =>
  async (args: A) => {
    const response = await send(args);
    if (!response.data || response.status === 204) throw response;
    return response.data;
  };

export const authWithPassword = createRequest(
  'auth',
  'authWithPassword',
  extractData(api.authWithPassword),
  alwaysSent,
);
/** For somebody whose token and session are both at hand. */
export const preAuthWithAccessToken = createRequest(
  'auth',
  'preAuthWithAccessToken',
  async ({session}: {accessToken: string; session: SessionRecord}) => session,
  alwaysSent,
);
export const authWithAccessToken = createRequest(
  'auth',
  'authWithAccessToken',
  ({accessToken}: {accessToken: string}) => api.authWithAccessToken(accessToken),
  alwaysSent,
);
export const authWithAuthCode = createRequest(
  'auth',
  'authWithAuthCode',
  extractData(api.authWithAuthCode),
  alwaysSent,
);
export const authWithRefreshToken = createRequest(
  'auth',
  'authWithRefreshToken',
  extractData(api.authWithRefreshToken),
  alwaysSent,
);
export const refreshAccessToken = createRequest(
  'auth',
  'refreshAccessToken',
  extractData(api.authWithRefreshToken),
  alwaysSent,
);
export const authWithConfig = createRequest(
  'auth',
  'authWithConfig',
  extractPayload(api.authWithConfig),
  alwaysSent,
);
export const authWithFacebook = createRequest(
  'auth',
  'authWithFacebook',
  bodyOrFailure(api.authWithFacebook),
  neverFresh,
);
export const authWithGoogle = createRequest(
  'auth',
  'authWithGoogle',
  bodyOrFailure(api.authWithGoogle),
  neverFresh,
);
export const logout = createRequest('auth', 'logout', api.logout, neverFresh);

export const enableTwoFactorAuth = createRequest(
  'auth',
  'enableTwoFactorAuth',
  extractData(api.enableTwoFactorAuth),
  neverFresh,
);
export const confirmTwoFactorAuth = createRequest(
  'auth',
  'confirmTwoFactorAuth',
  api.confirmTwoFactorAuth,
  neverFresh,
);
export const disableTwoFactorAuth = createRequest(
  'auth',
  'disableTwoFactorAuth',
  api.disableTwoFactorAuth,
  neverFresh,
);
export const getAuthBackupCodes = createRequest(
  'auth',
  'getAuthBackupCodes',
  extractData(api.getAuthBackupCodes),
  neverFresh,
);
