import type {AxiosResponse} from 'axios';
import type {SessionRecord} from '#/auth/session/types';
import {createRequest} from '#/core/requests/createRequest';
import type {RequestOptions} from '#/core/requests/types';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as api from './api';

/** These take passwords, codes and tokens, which must not become part of a request's id. */
const hashArguments = () => '';
const requestWith =
  (defaultOptions: RequestOptions) =>
  <A = void, R = unknown>(event: string, call: (args: A) => Promise<R>) =>
    createRequest<A, R>('auth', event, call, {hashArguments, defaultOptions});

const alwaysSent = requestWith({force: true});
const neverFresh = requestWith({staleTime: 0});

/** A social login without a body, or answered 204, has signed nobody in. */
const bodyOrFailure =
  <A>(send: (args: A) => Promise<AxiosResponse>) =>
  async (args: A) => {
    const response = await send(args);
    if (!response.data || response.status === 204) throw response;
    return response.data;
  };

export const authWithPassword = alwaysSent('authWithPassword', extractData(api.authWithPassword));
/** For somebody whose token and session are both at hand. */
export const preAuthWithAccessToken = alwaysSent(
  'preAuthWithAccessToken',
  async ({session}: {accessToken: string; session: SessionRecord}) => session,
);
export const authWithAccessToken = alwaysSent(
  'authWithAccessToken',
  ({accessToken}: {accessToken: string}) => api.authWithAccessToken(accessToken),
);
export const authWithAuthCode = alwaysSent('authWithAuthCode', extractData(api.authWithAuthCode));
export const authWithRefreshToken = alwaysSent(
  'authWithRefreshToken',
  extractData(api.authWithRefreshToken),
);
export const refreshAccessToken = alwaysSent(
  'refreshAccessToken',
  extractData(api.authWithRefreshToken),
);
export const authWithConfig = alwaysSent('authWithConfig', extractPayload(api.authWithConfig));
export const authWithFacebook = neverFresh('authWithFacebook', bodyOrFailure(api.authWithFacebook));
export const authWithGoogle = neverFresh('authWithGoogle', bodyOrFailure(api.authWithGoogle));
export const logout = neverFresh('logout', api.logout);

export const enableTwoFactorAuth = neverFresh(
  'enableTwoFactorAuth',
  extractData(api.enableTwoFactorAuth),
);
export const confirmTwoFactorAuth = neverFresh('confirmTwoFactorAuth', api.confirmTwoFactorAuth);
export const disableTwoFactorAuth = neverFresh('disableTwoFactorAuth', api.disableTwoFactorAuth);
export const getAuthBackupCodes = neverFresh(
  'getAuthBackupCodes',
  extractData(api.getAuthBackupCodes),
);
