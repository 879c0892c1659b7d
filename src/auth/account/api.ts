/*
 * Sends the requests for signing in and out, two-factor authentication, passwords, verification
 * and guest accounts. OAuth requests send a form and take their options from `getGrantOptions`,
 * which puts the client's credentials into a header, while the other calls with a body send plain
 * objects. The functions hand on the response, which the mutations in `requests.ts` and
 * `emailVerification.ts` then unwrap; only `authWithAccessToken` returns the payload itself.
 * Nothing is stored here.
 */
import type {AxiosResponse} from 'axios';
import type {OAuthClient} from '#/auth/oauthClient';
import {getCurrentSession, usersEndpointV1} from '#/auth/session/api';
import type {
  CodeCredentials,
  PasswordCredentials,
  RefreshCredentials,
  TokenResponse,
} from '#/auth/tokens/actions';
import {encodeBase64} from '#/core/base64';
import {toQueryParams} from '#/core/payloads';
import {NO_RETRIES} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import zelvanOpenApi from '#/core/rest/zelvanOpenApi';

export const v1Endpoint = zelvanApi.createEndpoint('/auth/v1');
/**
 * These requests go to paths below `/open`, such as `/open/users/v1/games/cs2/guest-user`.
 */
const guestEndpoint = zelvanOpenApi.createEndpoint('/users/v1');

export const CAPTCHA_HEADER = 'x-zelvan-captcha-token';

/**
 * Longer than the timeout of other requests. Each refresh token or code works only once, so the
 * player would have to sign in again if the app ignored a late response.
 */
const GRANT_TIMEOUT_MS = 60_000;

/** Returns the options for OAuth requests that exchange credentials for an access token. */
function getGrantOptions({client_id, client_secret}: OAuthClient) {
  // `withAuth` is off because the `Authorization` header carries the client's ID and secret here,
  // and not the user's token.
  return {
    withAuth: false,
    timeout: GRANT_TIMEOUT_MS,
    // Never retry. Each token or code works only once, and the server might have received the first
    // request although it seems to have failed.
    retries: 0,
    headers: {
      Authorization: `Basic ${encodeBase64(`${client_id}:${client_secret}`)}`,
      'Content-Type': 'application/x-www-form-urlencoded; charset=utf-8',
    },
  };
}

/**
 * Signs in with a username and password. If the server refuses, the promise rejects with the
 * response, because its body can say that a second factor is needed.
 */
export async function authWithPassword(credentials: PasswordCredentials) {
  const {username, password, captchaToken, pin, pinType = 'TOTP'} = credentials;
  // Without a `pin`, `pinType` isn't sent either, even if the caller has set it. A `pin` of `'1'`
  // without a type adds `pin=1&pinType=TOTP`.
  const form = {username, password, grant_type: 'password', ...(pin && {pin, pinType})};
  // Takes the headers out, so that the captcha header can be merged with them below. A second
  // `headers` object would otherwise replace the `Basic` authorization.
  const {headers, ...options} = getGrantOptions(credentials);
  const response: AxiosResponse<TokenResponse> = await v1Endpoint.post(
    '/oauth/token',
    toQueryParams(form),
    {
      ...options,
      headers: {...headers, ...(captchaToken && {[CAPTCHA_HEADER]: captchaToken})},
      // Makes axios resolve for a status below 500, so that the check after the call can throw the
      // response itself. A 401 thus rejects with the response, and a 503 with an axios error.
      validateStatus: status => status < 500,
    },
  );
  if (response.status >= 400) throw response;
  return response;
}

/**
 * `client` is what remains without the code, and `getGrantOptions` moves it into the header. The
 * form contains only the code and the grant type.
 */
export const authWithAuthCode = ({code, ...client}: CodeCredentials) =>
  v1Endpoint.post<TokenResponse>(
    '/oauth/token',
    toQueryParams({code, grant_type: 'authorization_code'}),
    getGrantOptions(client),
  );

/**
 * Used by two mutations, `authWithRefreshToken` and `refreshAccessToken`.
 */
export const authWithRefreshToken = ({refresh_token, ...client}: RefreshCredentials) =>
  v1Endpoint.post<TokenResponse>(
    '/oauth/token',
    toQueryParams({refresh_token, grant_type: 'refresh_token'}),
    getGrantOptions(client),
  );

/** Checks an access token by fetching the user's account with it. */
export async function authWithAccessToken(token: string) {
  // The header contains the token to check. `withAuth` is off so that the token of the current
  // session doesn't take its place.
  const {data} = await getCurrentSession({
    headers: {Authorization: `Bearer ${token}`},
    withAuth: false,
  });
  return data.payload;
}

/**
 * Both fields are required here, whereas `authWithPassword` assumes `TOTP` if the type is missing.
 */
interface Pin {
  pin: string;
  pinType: string;
}

export const authWithFacebook = (args: {facebook_access_token: string; fb_uid: string}) =>
  v1Endpoint.post('/api/login/facebook', args);

export const authWithGoogle = ({token, clientId}: {token: string; clientId: string}) =>
  v1Endpoint.post('/api/login/google', {access_token: token, zelvan_client_id: clientId});

export const enableTwoFactorAuth = (args: {pinType: string; password: string}) =>
  v1Endpoint.post('/api/2fa/enable', args);

export const confirmTwoFactorAuth = (args: Pin) => v1Endpoint.post('/api/2fa/confirm', args);

export const disableTwoFactorAuth = (args: Pin) => v1Endpoint.post('/api/2fa/disable', args);

export const getAuthBackupCodes = (args: Pin & {renew?: boolean}) =>
  v1Endpoint.post('/api/2fa/backup-codes', args);

export const getAuthorizedApps = (params?: object) =>
  v1Endpoint.get('/api/authorization', {params});

/**
 * Encoded, so that an ID that contains a slash remains a single path segment.
 */
export const revokeAppAuthorization = ({clientId}: {clientId: string}) =>
  v1Endpoint.delete(`/api/authorization/${encodePathSegment(clientId)}`);

export const getOneTrustJwt = () => v1Endpoint.get('api/onetrust/jwt');

export const getUserInfo = () => v1Endpoint.get('/resources/userinfo');

interface UsersByRole {
  limit: number;
  offset: number;
  token: string;
  filters?: Record<string, string>;
}

/**
 * `limit` and `offset` come after the filters, so they replace filters of the same name: `limit:
 * '99'` in the filters and a `limit` of 5 result in `limit=5`.
 */
export const getUsersByRole = ({limit, offset, token, filters}: UsersByRole) =>
  v1Endpoint.get(`/api/admins?${toQueryParams({...filters, limit, offset})}`, {
    headers: {Authorization: `Bearer ${token}`},
  });

export const logout = () => v1Endpoint.post('/api/logout');

export const requestForgotPasswordCode = ({email}: {email: string}) =>
  v1Endpoint.post('api/password-resets', {email});

/**
 * The code is encoded because it is part of the path: `../reset` is sent as `..%2Freset` and stays
 * one segment.
 */
export const submitNewPassword = ({code, password}: {code: string; password: string}) =>
  v1Endpoint.put(`api/password-resets/${encodePathSegment(code)}`, {password}, NO_RETRIES);

export interface PasswordChange {
  userId: string;
  oldPassword: string;
  newPassword: string;
  newPasswordConfirm: string;
}

/**
 * Not retried, because the first attempt might have succeeded although its response was lost. The
 * old password would then no longer match.
 */
export const updatePassword = (change: PasswordChange) =>
  v1Endpoint.put(
    'api/password',
    {
      user_id: change.userId,
      old_password: change.oldPassword,
      new_password: change.newPassword,
      new_password_confirm: change.newPasswordConfirm,
    },
    NO_RETRIES,
  );

/**
 * The captcha token goes only into the header. All other properties form the body unchanged.
 */
export const verificationPhone = ({
  captchaToken,
  ...body
}: {captchaToken: string} & Record<string, unknown>) =>
  v1Endpoint.post('/verifications/phone', body, {headers: {[CAPTCHA_HEADER]: captchaToken}});

export const verificationPhoneCheck = (body: object) =>
  v1Endpoint.post('/verifications/phone/check', body);

interface VerificationEmail {
  userId: string;
  captchaToken: string;
}

/**
 * Sends the captcha token twice, in the body and in the header, unlike `verificationPhone`.
 */
export const askForVerificationEmail = ({userId, captchaToken}: VerificationEmail) =>
  usersEndpointV1.post(
    '/verify-email',
    {id: userId, captcha_token: captchaToken},
    {headers: {[CAPTCHA_HEADER]: captchaToken}},
  );

/**
 * The path identifies the user, so the body needs only the code.
 */
export const verifyEmail = ({userId, code}: {userId: string; code: string}) =>
  usersEndpointV1.post(`/users/${encodePathSegment(userId)}/email/verify`, {code});

/** Signs in as a guest user of the given game. */
export const authWithConfig = ({game, authConfig}: {game: string; authConfig: object}) =>
  guestEndpoint.post(`/games/${encodePathSegment(game)}/guest-user`, authConfig);

export const upgradeAccount = (account: object) => guestEndpoint.post('/guest-upgrade', account);
