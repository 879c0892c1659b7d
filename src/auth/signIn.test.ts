/*
 * Tests sign-in, token refresh and sign-out in an app that talks to a sandbox server. The tests
 * share one app, which starts in `beforeAll`, so the test of the startup must stay first. They
 * steer the app with dispatched actions, server faults and direct writes to `localStorage`, and
 * then wait for the state that should follow. After each test the faults are cleared and the
 * player is signed out, so the next one begins without a refresh token.
 */
import {offlineAction, onlineAction} from '#/core/device/connectivity';
import {initApp} from '#/core/device/init';
import {pause} from '../../tests/pause';
import {startTestApp, type TestApp} from '../../tests/testApp';
import {accessTokenExpiring, authWithPassword, logout} from './tokens/actions';

const TOKENS = '/auth/v1/oauth/token';
const SESSION = '/users/v1/sessions/me';
/**
 * The entry that holds the refresh token in these tests. Its last part must match the key in
 * `refreshToken.ts`.
 */
const LOGIN = 'secure/refresh_token';
const getStoredRefreshToken = () => localStorage.getItem(LOGIN);

let testApp: TestApp;

beforeAll(async () => {
  testApp = await startTestApp({
    isSignedIn: true,
    // The fault must be in place before the app starts, because the startup sign-in already
    // requests a token. It makes that first request fail.
    prepare: ({control}) => control.addFault({path: TOKENS, status: 503}),
  });
});

afterEach(async () => {
  testApp.sandbox.control.clearFaults();
  testApp.store.dispatch(logout());
  // The access token and the stored refresh token disappear at different moments. Without waiting
  // for both, a late deletion could remove the token that the next test stores.
  await testApp.waitForState(
    state => !state.tokens.access_token && getStoredRefreshToken() === null,
  );
});

/** Stores a refresh token and starts the sign-in, like a restart of the app. */
function restartWithToken(login: string) {
  // Written past the queue in `refreshToken.ts`, so the token is in place before the app reads it.
  localStorage.setItem(LOGIN, login);
  testApp.store.dispatch(initApp());
}

function signIn(player: {email: string}) {
  const credentials = {
    username: player.email,
    password: testApp.sandbox.world.password,
    client_id: '',
    client_secret: '',
  };
  testApp.store.dispatch(authWithPassword(credentials));
}

/**
 * Counts since the app started, so tests must compare the number with an earlier count.
 */
const countTokenRequests = () =>
  testApp.sandbox.control.requests.filter(({path}) => path === TOKENS).length;

test('keeps the refresh token while the server is down, and then stores the new token', async () => {
  const {store, waitForState} = testApp;
  const first = getStoredRefreshToken();
  // The app finishes its startup although the sign-in is still failing.
  await waitForState(state => state.init.appInitialized);
  expect(store.getState().auth.phase).toBe('serverFailing');
  expect(getStoredRefreshToken()).toBe(first);

  // The retry succeeds because the fault is used up. The used token is worthless then, so a
  // different one must be stored.
  await waitForState(state => state.session?.nickname === 'demo');
  expect(getStoredRefreshToken()).not.toBe(first);
  expect(store.getState().auth.phase).toBe('idle');
});

test("deletes a rejected refresh token, but keeps a token that can't be read", async () => {
  const {sandbox, waitForState} = testApp;
  // The sandbox hasn't issued this token, so it rejects it.
  restartWithToken('revoked');
  await waitForState(() => getStoredRefreshToken() === null);

  const {refresh_token} = sandbox.world.logins.issueTokens(sandbox.world.demoPlayer.id);
  // This breaks reads of every key, so the calls are filtered by key below. Writes still work, so
  // `restartWithToken` can store the token.
  const read = jest.spyOn(localStorage, 'getItem').mockImplementation(() => {
    throw new Error('locked');
  });
  restartWithToken(refresh_token);
  // The app repeats the read for three seconds, and then waits for the next start.
  await waitForState(() => read.mock.calls.filter(([key]) => key === LOGIN).length === 6);
  // Leaves time for a wrong deletion to show up.
  await pause(20);
  // Must come before the check, because `getStoredRefreshToken` reads through the same method.
  read.mockRestore();
  expect(getStoredRefreshToken()).toBe(refresh_token);
  // Two starts must send the refresh token only once, because the server accepts it only once.
  testApp.store.dispatch(initApp());
  testApp.store.dispatch(initApp());
  await waitForState(state => state.session);
});

test.each([
  ['at the start', false],
  ['while signed in', true],
])(
  '%s, keeps the login if another tab of the browser has just used the refresh token',
  async (_, isSignedIn) => {
    const {sandbox, store, waitForState, actions} = testApp;
    const {logins, demoPlayer} = sandbox.world;
    if (isSignedIn) {
      signIn(demoPlayer);
      await waitForState(({session}) => session);
    }
    // While signed in, a session exists from the beginning, so only a different access token
    // proves that the refresh has worked.
    const {access_token: firstToken} = store.getState().tokens;
    const [requestCount, actionCount] = [countTokenRequests(), actions.length];
    // Issuing a token and redeeming it at once gives a used token and its successor, just as
    // another tab would leave them.
    const {refresh_token: usedToken} = logins.issueTokens(demoPlayer.id);
    const {refresh_token: newToken} = logins.redeemRefreshToken(usedToken);
    localStorage.setItem(LOGIN, usedToken);
    store.dispatch(isSignedIn ? accessTokenExpiring() : initApp());
    // The successor is stored only after the app has sent the used token. Otherwise the app might
    // read the new token straight away, and the rejection would never be tested.
    await waitForState(() => countTokenRequests() > requestCount);
    localStorage.setItem(LOGIN, newToken);
    await waitForState(({tokens, session}) => session && tokens.access_token !== firstToken);
    expect(actions.slice(actionCount).map(({type}) => type)).not.toContain('UNAUTH');
  },
);

test('lets the player log out while the server keeps failing', async () => {
  const {sandbox, store, waitForState} = testApp;
  // The fault lasts for many requests, so neither the retries nor the later manual sign-in get a
  // token.
  sandbox.control.addFault({path: TOKENS, status: 500, times: 99});
  restartWithToken(sandbox.world.logins.issueTokens(sandbox.world.demoPlayer.id).refresh_token);
  await waitForState(({auth}) => auth.phase === 'serverFailing');
  store.dispatch(logout());
  await waitForState(({auth}) => auth.phase === 'idle' && getStoredRefreshToken() === null);

  // The canceled startup sign-in must not sign out again, because that would clear this error.
  signIn(sandbox.world.demoPlayer);
  await waitForState(state => state.auth.error);
  // Counted after the manual sign-in has failed, so a further sign-out within the pause would
  // raise the number.
  const signOuts = testApp.actions.filter(({type}) => type === 'UNAUTH').length;
  await pause(1200);
  expect(testApp.actions.filter(({type}) => type === 'UNAUTH')).toHaveLength(signOuts);
});

test('waits for the network to sign in, and does not repeat a pending request', async () => {
  const {sandbox, store, waitForState} = testApp;
  const before = countTokenRequests();
  store.dispatch(offlineAction());
  restartWithToken(sandbox.world.logins.issueTokens(sandbox.world.demoPlayer.id).refresh_token);
  // Gives the app time to send a request, which it must not do while offline.
  await pause(50);
  expect(countTokenRequests()).toBe(before);
  // The delay keeps the request pending while the network goes away and returns. A second request
  // would make the count `before + 2`.
  sandbox.control.addFault({path: TOKENS, delay: 200});
  store.dispatch(onlineAction());
  await waitForState(() => countTokenRequests() > before);
  store.dispatch(offlineAction());
  store.dispatch(onlineAction());
  await waitForState(state => state.session);
  expect(countTokenRequests()).toBe(before + 1);
});

test('signs in if the network returns while the keychain is being read', async () => {
  const {sandbox, store, waitForState} = testApp;
  store.dispatch(offlineAction());
  restartWithToken(sandbox.world.logins.issueTokens(sandbox.world.demoPlayer.id).refresh_token);
  // Dispatched in the same synchronous run as the start, so the asynchronous read of the token
  // can't have finished yet.
  store.dispatch(onlineAction());
  await waitForState(state => state.session);
});

test('signs out without a network if there is no refresh token', async () => {
  const {store, waitForState, actions} = testApp;
  store.dispatch(offlineAction());
  // Earlier tests have also signed out, so only the actions after this point count.
  const before = actions.length;
  store.dispatch(initApp());
  await waitForState(() => actions.slice(before).some(({type}) => type === 'UNAUTH'));
  // The app is shared, so the following tests need the network back.
  store.dispatch(onlineAction());
});

// Each row holds a status, a body and whether the login is lost. In these rows only 400 and 401
// can reject the token, and only with certain codes or messages: 'invalid_grant' counts with 400
// but not with 404 or 503, and a 401 that just says 'Unauthorized' keeps the login.
test.each([
  [400, {error: 'invalid_grant'}, true],
  [401, {error: 'invalid_client'}, true],
  [400, {errors: [{code: 'unauthorized_client'}]}, true],
  [400, {error_code: 'AUTH_4'}, true],
  [401, {errors: [{code: 'login_ended'}]}, true],
  [401, {errors: [{message: 'Your login has ended'}]}, true],
  [400, {errors: null}, false],
  [401, {errors: [null]}, false],
  [401, {message: 'Unauthorized'}, false],
  [400, {error: 'invalid_request'}, false],
  [400, {error: 'Bad Request', path: '/auth/v1/oauth/token'}, false],
  [400, {error: 'temporarily_unavailable'}, false],
  [400, {errors: [{code: 'TOO_MANY_REQUESTS'}]}, false],
  [400, {errors: [{code: 'err_a0', message: 'Try again later'}]}, false],
  [401, {errors: [{code: 'err_a1', message: 'Invalid token'}]}, true],
  [400, {errors: [{code: 'invalid_grant', message: 'Bad request'}]}, true],
  [401, {error: 'maintenance'}, false],
  [400, {error: {reason: 'invalid_grant'}}, false],
  [401, {error: 'invalid_token'}, false],
  [403, {errors: [{code: 'forbidden'}]}, false],
  [404, {error: 'invalid_grant'}, false],
  [410, {message: 'Gone'}, false],
  [503, {error: 'invalid_grant'}, false],
  [401, '<html></html>', false],
  [undefined, null, false],
])('status %s with body %j rejects the refresh token: %s', (status, data, isRejected) => {
  const {isRejectedGrant} = require('./grants') as typeof import('./grants');
  // The function must accept both a bare response and an error that carries one in `response`.
  expect(isRejectedGrant({status, data})).toBe(isRejected);
  expect(isRejectedGrant({response: {status, data}})).toBe(isRejected);
});

test('reports a slow sign-in, but still completes it', async () => {
  const {sandbox, store, waitForState} = testApp;
  // Long enough for the phase to become 'unanswered' before the response arrives. It also exceeds
  // Jest's usual time limit, so this test sets its own.
  sandbox.control.addFault({path: TOKENS, delay: 20_000});
  signIn(sandbox.world.demoPlayer);
  await waitForState(({auth}) => auth.phase === 'unanswered');
  expect(store.getState().auth.isFetching).toBe(true);
  await waitForState(({session}) => session);
  expect(store.getState().auth.phase).toBe('idle');
}, 60_000);

test('ignores the response to a sign-in after a sign-out', async () => {
  const {sandbox, store, waitForState} = testApp;
  sandbox.control.addFault({path: TOKENS, delay: 200});
  signIn(sandbox.world.demoPlayer);
  // The request is on its way by now, but its response is held back for 200 ms.
  await pause(50);
  store.dispatch(logout());
  await waitForState(state => !state.auth.isFetching);
  // Waits past the delay, so that a late response would have had its chance to store tokens.
  await pause(250);
  expect(store.getState().tokens.access_token).toBeUndefined();
  expect(getStoredRefreshToken()).toBeNull();
});

test('prefers a manual sign-in to a pending sign-in with the refresh token', async () => {
  const {sandbox, store, waitForState} = testApp;
  const [demo, other] = [...sandbox.world.players.values()];
  if (!demo || !other) throw new Error('The sandbox has no players');
  // Holds back the token request of the startup sign-in, so that the manual one overtakes it.
  sandbox.control.addFault({path: TOKENS, delay: 200});
  restartWithToken(sandbox.world.logins.issueTokens(demo.id).refresh_token);
  await waitForState(state => state.auth.isFetching);
  await pause(20);
  signIn(other);
  await waitForState(state => state.session);
  // Outlasts the 200 ms delay, so the response for the first player would have arrived.
  await pause(300);
  expect(store.getState().session?.nickname).toBe(other.nickname);
  // The nickname alone isn't enough, because a late response could replace the token while the
  // account stays the same.
  expect(sandbox.world.logins.findPlayerId(`Bearer ${store.getState().tokens.access_token}`)).toBe(
    other.id,
  );
});

test('prefers a manual sign-in that starts while the keychain is being read', async () => {
  const {sandbox, waitForState} = testApp;
  const [demo, other] = [...sandbox.world.players.values()];
  if (!demo || !other) throw new Error('The sandbox has no players');
  restartWithToken(sandbox.world.logins.issueTokens(demo.id).refresh_token);
  // No await separates this from the restart, so the stored token is still being read.
  signIn(other);
  await waitForState(state => state.session);
  await pause(100);
  expect(testApp.store.getState().session?.nickname).toBe(other.nickname);
});

test('fetches the account with the new token, retries a failure, and ignores it after a sign-out', async () => {
  const {sandbox, store, waitForState} = testApp;
  // Only the first account request fails. The second must succeed without a new sign-in.
  sandbox.control.addFault({path: SESSION, status: 400});
  const before = sandbox.control.requests.length;
  signIn(sandbox.world.demoPlayer);
  await waitForState(state => state.session);
  const calls = sandbox.control.requests.slice(before).filter(({path}) => path === SESSION);
  const authorization = `Bearer ${store.getState().tokens.access_token}`;
  // Two equal entries prove that there was exactly one retry and that both requests used the new
  // token.
  expect(calls.map(({headers}) => headers.authorization)).toEqual([authorization, authorization]);

  // A response that arrives after the sign-out must not restore the account.
  sandbox.control.addFault({path: SESSION, delay: 200});
  const {fetchCurrentSessionRequest} = require('./session/actions');
  store.dispatch(fetchCurrentSessionRequest());
  store.dispatch(logout());
  await waitForState(state => !state.tokens.access_token);
  await pause(300);
  expect(store.getState().session).toBeNull();
  expect(getStoredRefreshToken()).toBeNull();
});

test('does not overwrite a received event with the older response of a refresh', async () => {
  const {sandbox, store, waitForState} = testApp;
  signIn(sandbox.world.demoPlayer);
  await waitForState(state => state.session);

  const {id} = sandbox.world.demoPlayer;
  // Has no friends, like an account that was read before the event below.
  const outdated = {payload: {id, friends: []}};
  sandbox.control.addFault({path: SESSION, delay: 100, status: 200, body: outdated});
  const {fetchCurrentSessionRequest} = require('./session/actions');
  const {withRequestId} = require('#/core/legacyRequests/createApiModule');
  store.dispatch(withRequestId(fetchCurrentSessionRequest)('pull'));
  // Changes the stored account while the request is pending, so `fetchAccount` must discard the
  // outdated response and ask again.
  store.dispatch({
    type: 'friendRequests/friendshipRequestAccepted/data',
    payload: {requested_user: {id: 'new'}, receiving_user: {id}},
  });
  await waitForState(state => state.requests.pull?.isFetching === false);
  // The repeated response comes from the sandbox, which doesn't know about the dispatched event.
  // So the test doesn't look for 'new', but only rules out the empty list of the outdated
  // response.
  expect(store.getState().session?.friends_ids).not.toEqual([]);
});
