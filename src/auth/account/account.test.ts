/*
 * Checks what the account requests send, how they fail and what they leave in the store. The
 * sandbox records each request, so the table test can compare path, body and headers even if the
 * call itself fails. The later tests add faults to the sandbox or dispatch mutations, and then
 * look at the rejection, the session or the recorded actions. All of them share one signed-in app.
 */
import {inspect} from 'node:util';
import type {AxiosResponse} from 'axios';
import {startTestApp, type TestApp} from '../../../tests/testApp';

let testApp: TestApp;
let api: typeof import('./api');

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  // Required only after the app has started, because the sandbox's URL has to be known when the
  // module is loaded.
  api = require('./api');
  await testApp.waitForState(state => state.session);
});

/**
 * Finds the newest request whose path starts with `to`. It reverses a copy, because `reverse`
 * works in place and would otherwise reorder the sandbox's own list.
 */
const lastCall = (to: string) =>
  [...testApp.sandbox.control.requests].reverse().find(({path}) => path.startsWith(to));
/**
 * The `Basic` headers expected below are the Base64 form of these two values joined by a colon,
 * `app:key`.
 */
const client = {client_id: 'app', client_secret: 'key'};
/**
 * The space and the `&` show that the form is escaped. Unescaped, `x&y` would be split into two
 * fields.
 */
const password = {...client, username: 'a b', password: 'x&y'};

/** Only checks the sent request, because the sandbox doesn't support all of these calls. */
test.each<
  [name: string, send: () => Promise<unknown>, path: string, body: object, headers: object]
>([
  [
    'sends a password with a second factor',
    () => api.authWithPassword({...password, pin: '1', captchaToken: 'captcha-answer'}),
    '/auth/v1/oauth/token',
    {username: 'a b', password: 'x&y', grant_type: 'password', pin: '1', pinType: 'TOTP'},
    {authorization: 'Basic YXBwOmtleQ==', 'x-zelvan-captcha-token': 'captcha-answer'},
  ],
  [
    'sends a password alone',
    () => api.authWithPassword({...password, pinType: 'SMS'}),
    '/auth/v1/oauth/token',
    {username: 'a b', password: 'x&y', grant_type: 'password'},
    {authorization: 'Basic YXBwOmtleQ=='},
  ],
  [
    'sends a phone number',
    () => api.verificationPhone({captchaToken: 'captcha-answer', phone: '1'}),
    '/auth/v1/verifications/phone',
    {phone: '1'},
    {'x-zelvan-captcha-token': 'captcha-answer'},
  ],
  [
    'sends a new password',
    () => api.submitNewPassword({code: '../reset', password: 'new-password'}),
    '/auth/v1/api/password-resets/..%2Freset',
    {password: 'new-password'},
    {},
  ],
  [
    'sends a guest sign-in',
    () => api.authWithConfig({game: 'cs2', authConfig: {ticket: 't'}}),
    '/open/users/v1/games/cs2/guest-user',
    {ticket: 't'},
    {},
  ],
])('%s', async (_, send, path, body, headers) => {
  await send().catch(() => undefined);
  const call = lastCall(path);
  expect(call).toMatchObject({path, headers});
  // Compares exactly, so an extra field fails the test. The case with `pinType: 'SMS'` but no
  // `pin` must send neither of them.
  expect(call?.body).toEqual(body);
  // `toMatchObject` accepts additional headers, so a captcha header that shouldn't be there needs
  // a check of its own.
  const hasCaptcha = 'x-zelvan-captcha-token' in headers;
  expect('x-zelvan-captcha-token' in (call?.headers ?? {})).toBe(hasCaptcha);
});

test('rejects with the response for a wrong password, and with an error for a failing server', async () => {
  const refusal: AxiosResponse = await api.authWithPassword(password).catch(error => error);
  // `authWithPassword` throws the response itself for a status from 400 to 499, so callers can
  // read `data` directly.
  expect(refusal).not.toBeInstanceOf(Error);
  expect(refusal.data.error_code).toBe('AUTH_1');
  // A status of 500 or more isn't accepted by `validateStatus`, so axios rejects with its own
  // error.
  testApp.sandbox.control.addFault({path: '/auth/v1/oauth/token', status: 503});
  await expect(api.authWithPassword(password)).rejects.toBeInstanceOf(Error);
});

test('ignores a limit in the filters when it fetches users by role', async () => {
  // The `limit` of 5 has to win over the `'99'` in the filters. It arrives as `'5'`, because query
  // values are text.
  const filters = {limit: '99', role: 'a'};
  await api.getUsersByRole({limit: 5, offset: 10, token: 't', filters}).catch(() => undefined);
  expect(Object.fromEntries(lastCall('/auth/v1/api/admins')?.query ?? [])).toEqual({
    limit: '5',
    offset: '10',
    role: 'a',
  });
});

test('verifies the e-mail address with the right code, and stores the error of a wrong code', async () => {
  const {askForVerificationEmail, verifyEmail} =
    require('./emailVerification') as typeof import('./emailVerification');
  const userId = testApp.sandbox.world.demoPlayer.id;
  const dispatch = testApp.store.dispatch as (command: unknown) => Promise<void>;
  const requests = () => testApp.store.getState().emailVerification.requests;

  await dispatch(askForVerificationEmail({userId, captchaToken: 'puzzle'}));
  await dispatch(verifyEmail({userId, code: '654321'}));
  // The key contains the request's name and `userId`, but not `code`, which is one of the
  // `secretArgs`.
  expect(requests()[`verifyEmail/userId|${userId}`]).toMatchObject({
    status: 'failed',
    error: {response: {data: {errors: [{code: 'invalid_code'}]}}},
  });
  await dispatch(verifyEmail({userId, code: '123456'}));
  expect(testApp.store.getState().session?.email_verified).toBe(true);
  const told = testApp.actions.filter(({type}) => type.startsWith('emailVerification/'));
  // Neither the captcha token nor the wrong or the right code may appear in the request states or
  // in the domain's actions.
  expect(inspect([requests(), told], {depth: 12})).not.toMatch(/puzzle|654321|123456/);
  expect(testApp.store.getState().emailVerification.entity).toBeNull();
});

test('detects a verified e-mail address although the response was lost', async () => {
  const {verifyEmail} = require('./emailVerification') as typeof import('./emailVerification');
  const {sandbox, store, waitForState} = testApp;
  const {setAccount} = require('#/auth/session/actions') as typeof import('#/auth/session/actions');
  // Changes only the store's copy of the account, not the player in the sandbox.
  store.dispatch(setAccount({...store.getState().session, email_verified: false}));
  // The address is already verified on the server, but the response to this request is lost.
  sandbox.control.addFault({method: 'POST', path: '/users/v1/users', status: 503});
  // Not awaited, because the test is about the session and not about the outcome of this request.
  store.dispatch(verifyEmail({userId: sandbox.world.demoPlayer.id, code: '123456'}) as never);
  await waitForState(({session}) => session?.email_verified);
});

test('stores no state for sign-in requests, and fails if the response has no account', async () => {
  const {authWithFacebook} = require('./requests') as typeof import('./requests');
  const before = testApp.store.getState().auth;
  // A response without a body is what `requireBody` turns into a failure.
  testApp.sandbox.control.addFault({path: '/auth/v1/api/login/facebook', status: 204, body: ''});
  const dispatch = testApp.store.dispatch as (command: unknown) => Promise<void>;
  await dispatch(authWithFacebook({facebook_access_token: 'secret', fb_uid: '1'}));
  const failure = [...testApp.actions]
    .reverse()
    .find(({type}) => type === 'auth/authWithFacebook/failed');
  // The thrown response becomes the payload, so its status is still available. The request's ID is
  // the bare name, because all arguments of this mutation are secret.
  expect(failure).toMatchObject({
    payload: {status: 204},
    meta: {request: {id: 'authWithFacebook'}},
  });
  expect(testApp.store.getState().auth).toEqual(before);
});
