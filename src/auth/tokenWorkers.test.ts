/*
 * Drives a running test app against a sandbox server to check how tokens are refreshed, replaced
 * and removed. The tests share one app, so each signs in for itself, and the cleanup after it
 * signs out again and resets faults, token lifetime and mocks. A test typically dispatches an
 * action, injects a server fault or shifts Date.now, and then waits for the state to change.
 * Requests pile up over the tests, so counts are compared with one taken earlier in the same test.
 */
import {appStateActive} from '#/core/device/appState';
import {pause} from '../../tests/pause';
import {startTestApp, type TestApp} from '../../tests/testApp';
import {accessTokenExpiring, authWithPassword, logout} from './tokens/actions';

const TOKENS = '/auth/v1/oauth/token';
const getStoredRefreshToken = () => localStorage.getItem('secure/refresh_token');

let testApp: TestApp;
const getAccessToken = () => testApp.store.getState().tokens.access_token;
const countTokenRequests = () =>
  testApp.sandbox.control.requests.filter(({path}) => path === TOKENS).length;

/**
 * Waits for the session and not just for the token, so the token request of the sign-in is already
 * answered when a test takes its first count.
 */
async function signIn() {
  const {email} = testApp.sandbox.world.demoPlayer;
  const credentials = {
    username: email,
    password: testApp.sandbox.world.password,
    client_id: '',
    client_secret: '',
  };
  testApp.store.dispatch(authWithPassword(credentials));
  await testApp.waitForState(state => state.session);
}

beforeAll(async () => {
  testApp = await startTestApp();
  // Without this wait, the first test could sign in while the start-up sign-in is still running.
  await testApp.waitForState(state => state.init.appInitialized);
});

afterEach(async () => {
  // Some tests add faults with 999 repetitions, which would otherwise break the token requests of
  // the next test.
  testApp.sandbox.control.clearFaults();
  testApp.sandbox.world.logins.accessTokenLifetime = 3600;
  testApp.store.dispatch(logout());
  await testApp.waitForState(state => !state.tokens.access_token);
  jest.restoreAllMocks();
});

test('refreshes the access token at half its lifetime, and retries while the server is down', async () => {
  // With a lifetime of 1 second, isTokenExpiringWorker asks for a refresh after 500 ms.
  testApp.sandbox.world.logins.accessTokenLifetime = 1;
  await signIn();
  const [first, login] = [getAccessToken(), getStoredRefreshToken()];
  // The fault hits one request. The first refresh gets the 503, and the retry after the delay
  // succeeds.
  testApp.sandbox.control.addFault({path: TOKENS, status: 503});
  // Applies to the replacement token, whose own refresh is then due after 1800 seconds and can't
  // change the token during the checks below.
  testApp.sandbox.world.logins.accessTokenLifetime = 3600;
  await testApp.waitForState(state => state.tokens.access_token !== first);
  expect(getStoredRefreshToken()).not.toBe(login);

  // A changed profile triggers a new account request, whose header shows the current access token.
  const getAccountRequests = () =>
    testApp.sandbox.control.requests.filter(({path}) => path === '/users/v1/sessions/me');
  const before = getAccountRequests().length;
  const meta = {request: {id: 'updateUser', args: {}}};
  testApp.store.dispatch({type: 'users/updateUser/succeeded', payload: {}, meta});
  await testApp.waitForState(() => getAccountRequests().length > before);
  expect(getAccountRequests().at(-1)?.headers.authorization).toBe(`Bearer ${getAccessToken()}`);
});

// None of these 403 responses may count as a rejected grant. tryAndRefresh must return false
// without signing out, so that refreshUntilDone tries again and gets a token.
test.each(['<html>Blocked</html>', 'Forbidden', ''])(
  'keeps the player signed in if a firewall responds with %j',
  async body => {
    await signIn();
    const first = getAccessToken();
    testApp.sandbox.control.addFault({path: TOKENS, status: 403, body});
    testApp.store.dispatch(accessTokenExpiring());
    await testApp.waitForState(() => getAccessToken() !== first);
    // The wait above would also end after a sign-out, when the token is undefined, so this check
    // tells the two cases apart.
    expect(getAccessToken()).toBeDefined();
  },
);

test('sends no access token after a sign-out', async () => {
  await signIn();
  testApp.store.dispatch(logout());
  await testApp.waitForState(() => !getAccessToken());
  const {usersEndpointV1} = require('./session/api') as typeof import('./session/api');
  // Whether the request succeeds doesn't matter, only which headers were sent.
  await usersEndpointV1.get('/afterwards').catch(() => undefined);
  const call = testApp.sandbox.control.requests.find(({path}) => path.endsWith('/afterwards'));
  // Also fails if the request was never sent, because toHaveProperty throws for an undefined
  // value.
  expect(call?.headers).not.toHaveProperty('authorization');
});

test('refetches the account when the app returns, without starting a new session', async () => {
  await signIn();
  const getAccountRequests = () =>
    testApp.actions.filter(({type}) => type === 'FETCH_CURRENT_SESSION_SUCCESS');
  const before = getAccountRequests().length;
  Object.assign(testApp.sandbox.world.demoPlayer, {tags: ['missed']});
  // The first refetch fails, so the new tag can only arrive if the app asks again.
  testApp.sandbox.control.addFault({path: '/users/v1/sessions/me', status: 400});
  testApp.store.dispatch(appStateActive());
  await testApp.waitForState(state => state.session?.tags?.includes('missed'));
  // The new tag must reach the state without another FETCH_CURRENT_SESSION_SUCCESS, which would
  // count as a new session.
  expect(getAccountRequests()).toHaveLength(before);
});

test('does not overwrite a newer change of the account with a late response', async () => {
  await signIn();
  const {demoPlayer} = testApp.sandbox.world;
  const meta = {request: {id: 'updateUser', args: {}}};
  const save = (city: string) => {
    Object.assign(demoPlayer, {city});
    testApp.store.dispatch({type: 'users/updateUser/succeeded', payload: {}, meta});
  };
  let respondLate = (_: unknown) => {};
  // The promise runs its callback immediately, so respondLate is already the real resolver when it
  // is called below.
  const lateResponse = new Promise(resolve => {
    respondLate = resolve;
  });
  const {usersEndpointV1} = require('./session/api');
  // Only the next call gets the pending promise. The request after "Turku" hangs, while the one
  // after "Oulu" reaches the sandbox.
  jest.spyOn(usersEndpointV1, 'get').mockReturnValueOnce(lateResponse);
  save('Turku');
  save('Oulu');
  await testApp.waitForState(state => state.session?.city === 'Oulu');
  respondLate({data: {payload: {id: demoPlayer.id, city: 'Turku'}}});
  // A response that is correctly ignored changes nothing that could be waited for, so this gives a
  // wrong update time to show up.
  await pause();
  expect(testApp.store.getState().session?.city).toBe('Oulu');
});

test('signs the user out at the next refresh if the refresh token was revoked', async () => {
  testApp.sandbox.world.logins.accessTokenLifetime = 1;
  await signIn();
  // The refresh after 500 ms is then rejected, so tryAndRefresh dispatches the sign-out and
  // unauthWorker deletes the stored token.
  testApp.sandbox.world.logins.revokeLogins(testApp.sandbox.world.demoPlayer.id);
  await testApp.waitForState(state => !state.tokens.access_token && !state.session);
  expect(getStoredRefreshToken()).toBeNull();
});

test("uses a new refresh token even if the keychain can't store it", async () => {
  await signIn();
  const {setItem} = localStorage;
  const keychain = jest.spyOn(localStorage, 'setItem').mockImplementation((key, value) => {
    if (key === 'secure/refresh_token') throw new Error('locked');
    setItem(key, value);
  });
  // In the first round, storing fails and the old refresh token stays in the keychain. That one is
  // spent, so the second round only gets a new access token if the app sends the token it couldn't
  // store. Storing works again by then, and the keychain entry changes.
  for (const isLocked of [true, false]) {
    if (!isLocked) keychain.mockRestore();
    const [last, login] = [getAccessToken(), getStoredRefreshToken()];
    testApp.store.dispatch(accessTokenExpiring());
    await testApp.waitForState(state => state.tokens.access_token !== last);
    // The keychain is written after the access token has changed, so the check needs a short
    // pause.
    await pause(20);
    expect(getStoredRefreshToken() === login).toBe(isLocked);
  }
  expect(getAccessToken()).toBeDefined();
});

test('ignores the response to a refresh after a sign-out, and does not retry', async () => {
  testApp.sandbox.world.logins.accessTokenLifetime = 1;
  await signIn();
  testApp.sandbox.control.addFault({path: TOKENS, delay: 500});
  const before = countTokenRequests();
  // The refresh request is now on its way, and its response is held back for 500 ms, so the
  // sign-out below comes in between.
  await testApp.waitForState(() => countTokenRequests() > before);
  testApp.store.dispatch(logout());
  await testApp.waitForState(() => !getAccessToken());
  // Covers the 500 ms of the delayed response and leaves about 1200 ms in which a retry would show
  // up.
  await pause(1700);
  expect(getAccessToken()).toBeUndefined();
  expect(getStoredRefreshToken()).toBeNull();
  expect(countTokenRequests()).toBe(before + 1);
});

test('refreshes an expired token once before it sends requests', async () => {
  await signIn();
  const {fetchCurrentSessionRequest} =
    require('./session/actions') as typeof import('./session/actions');
  const [first, before] = [getAccessToken(), countTokenRequests()];
  const {requests} = testApp.sandbox.control;
  // Lets the last requests of the sign-in finish, because they carry the first token and would
  // spoil the comparison of the headers.
  await pause(100);
  const callsBefore = requests.length;

  // Keeps the real function, because the mock would otherwise call itself.
  const now = Date.now;
  // Two hours ahead is well past the token's lifetime of 3600 seconds.
  jest.spyOn(Date, 'now').mockImplementation(() => now() + 7_200_000);
  testApp.store.dispatch(appStateActive());
  testApp.store.dispatch(fetchCurrentSessionRequest());
  await testApp.waitForState(() =>
    requests.slice(callsBefore).some(({path}) => path.endsWith('/sessions/me')),
  );
  expect(getAccessToken()).not.toBe(first);
  expect(countTokenRequests()).toBe(before + 1);
  const bearers = requests
    .slice(callsBefore)
    .map(({headers}) => headers.authorization)
    .filter(authorization => authorization?.startsWith('Bearer'));
  // A single distinct value proves that no request went out with the expired token.
  expect([...new Set(bearers)]).toEqual([`Bearer ${getAccessToken()}`]);
});

test('does not refresh more often when many requests wait, and sends them after the refresh', async () => {
  await signIn();
  const {default: api} = require('#/core/rest/zelvanApi') as typeof import('#/core/rest/zelvanApi');
  const {control} = testApp.sandbox;
  control.addFault({path: TOKENS, status: 503, times: 999});
  const [before, now] = [countTokenRequests(), Date.now];
  jest.spyOn(Date, 'now').mockImplementation(() => now() + 7_200_000);
  const calls: Promise<{status: number}>[] = [];
  // The calls are spread over at least 400 ms. Each one finds an expired token, but takeLeading
  // ignores their wishes for a refresh while one is being retried.
  for (let i = 0; i < 20; i++) {
    calls.push(api.createEndpoint('/users/v1').get('/sessions/me'));
    await pause(20);
  }
  expect(countTokenRequests() - before).toBeLessThan(8);
  control.clearFaults();
  // Ends the current retry delay, so the refresh is repeated at once and the waiting requests can
  // go out.
  testApp.store.dispatch(appStateActive());
  expect((await Promise.all(calls)).every(({status}) => status === 200)).toBe(true);
});

test('replaces valid tokens less and less often if a service rejects them, and never for a slow clock', async () => {
  await signIn();
  const {default: api} = require('#/core/rest/zelvanApi') as typeof import('#/core/rest/zelvanApi');
  const {chatApi} = require('#/chat/state/chatApi') as typeof import('#/chat/state/chatApi');
  const {control} = testApp.sandbox;
  const refusal = {status: 401, body: {error: 'invalid_token'}};
  const paths = ['/broken', '/chat/broken'];
  const rejectRequests = (times: number) =>
    paths.map(path => control.addFault({path, ...refusal, times}));
  const broken = [api.createEndpoint('/broken'), chatApi.createEndpoint('/broken')];
  const sendRequests = async () => {
    const responses = await Promise.allSettled(broken.map(service => service.get('/list')));
    return responses.map(({status}) => status);
  };
  const before = countTokenRequests();
  // The token is only moments old, so waitOrReplaceRefusedToken waits for the rest of the 5
  // seconds and resends with the same token. The second fault on each path then responds with 200.
  rejectRequests(1);
  for (const path of paths) control.addFault({path, status: 200});
  expect(await sendRequests()).toEqual(['fulfilled', 'fulfilled']);
  expect(countTokenRequests()).toBe(before);

  rejectRequests(999);
  let now = Date.now();
  const clock = jest.spyOn(Date, 'now');
  // Twelve rounds, 5 seconds apart, make 24 rejected calls, but only 5 replacements are allowed.
  for (let seconds = 5; seconds <= 60; seconds += 5) {
    now += 5000;
    clock.mockReturnValue(now);
    expect(await sendRequests()).toEqual(['rejected', 'rejected']);
  }
  expect(countTokenRequests()).toBe(before + 5);

  // A token that has expired during a minute in the background is replaced immediately.
  const last = getAccessToken();
  // By the app's clock the token is still valid, so only the rejected request reveals the expiry.
  testApp.sandbox.world.logins.expireAccessTokens();
  clock.mockReturnValue(now + 60_000);
  expect(await api.createEndpoint('/users/v1').get('/sessions/me')).toMatchObject({status: 200});
  expect(getAccessToken()).not.toBe(last);
});

test('replaces a token that expires early only once, and repeats the rejected requests', async () => {
  await signIn();
  const {default: api} = require('#/core/rest/zelvanApi') as typeof import('#/core/rest/zelvanApi');
  const [first, before, now] = [getAccessToken(), countTokenRequests(), Date.now];
  // The offset counts from the real time, so a later call replaces an earlier one instead of
  // adding to it.
  const wait = (ms: number) => jest.spyOn(Date, 'now').mockImplementation(() => now() + ms);
  wait(60_000);
  testApp.sandbox.world.logins.expireAccessTokens();
  const me = () => api.createEndpoint('/users/v1').get('/sessions/me');
  // At an age of 60 seconds the token is beyond the 5 seconds of clock lag, so it is replaced
  // without waiting. The three rejections share one refresh.
  const responses = await Promise.all([me(), me(), me()]);
  expect(responses.map(({status}) => status)).toEqual([200, 200, 200]);
  expect(getAccessToken()).not.toBe(first);
  expect(countTokenRequests()).toBe(before + 1);

  // The phone's clock is set back by an hour, so the token seems to come from the future.
  wait(-3_600_000);
  testApp.sandbox.world.logins.expireAccessTokens();
  // The server no longer accepts the old token, so a 200 proves that it was replaced despite the
  // wrong clock.
  expect(await me()).toMatchObject({status: 200});

  wait(120_000);
  testApp.sandbox.world.logins.revokeLogins(testApp.sandbox.world.demoPlayer.id);
  // The refresh is rejected too, which signs the player out. No new token is available, so the
  // caller gets the original 401.
  await expect(me()).rejects.toMatchObject({response: {status: 401}});
  expect(getAccessToken()).toBeUndefined();
});
