/*
 * Runs the push workers inside a complete test app, with a sandbox as the server and
 * `localStorage` as the phone's storage. All tests but the last share one app, so each signs in a
 * player, and the hook after it removes the faults and signs out whoever is left. Tests cause
 * failures through sandbox faults or rejected platform calls, and then wait for the result,
 * because the workers run in the background.
 */
import {accessTokenExpiring, logout} from '#/auth/tokens/actions';
import {appStateActive} from '#/core/device/appState';
import {onlineAction} from '#/core/device/connectivity';
import {UNAUTH} from '#/core/store/session';
import {appNavigatorLoaded} from '#/navigation/slice';
import {pause} from '../../tests/pause';
import {startTestApp, type TestApp} from '../../tests/testApp';

let testApp: TestApp;
/**
 * The list also contains the actions of earlier tests, so a test that expects a certain number of
 * new ones takes a count first.
 */
const count = (type: string) => testApp.actions.filter(action => action.type === type).length;

const toggle = (payload: boolean) =>
  testApp.store.dispatch({type: 'TOGGLE_NOTIFICATIONS', payload});

/** Returns the players whose notifications the server sends to this phone's current push token. */
const getRegisteredPlayers = () => {
  // Reads the phone's current token, not the `deviceToken` that the app caches. A registration
  // that the server still holds for a deleted token therefore doesn't count, as the phone gets
  // nothing through it.
  const token = localStorage.getItem('push/token') as string;
  const {players, pushTokens} = testApp.sandbox.world;
  return [...players.values()]
    .filter(({id}) => pushTokens.get(id)?.has(token))
    .map(({nickname}) => nickname);
};
/**
 * Checks both sides, because the worker caches the token only after the server has accepted it.
 * Waiting for the server alone could let a test continue in between.
 */
const waitUntilRegistered = (...nicknames: string[]) =>
  testApp.waitForState(
    () => getRegisteredPlayers().join() === nicknames.join() && localStorage.getItem('deviceToken'),
  );
const waitUntilUnregistered = () =>
  testApp.waitForState(
    () => !getRegisteredPlayers().length && !localStorage.getItem('deviceToken'),
  );

async function signIn(nickname: string) {
  const {world} = testApp.sandbox;
  const player = [...world.players.values()].find(one => one.nickname === nickname);
  const {authSuccess} = require('#/auth/tokens/actions');
  testApp.store.dispatch(authSuccess(world.logins.issueTokens(player?.id as string)));
  await testApp.waitForState(state => state.session?.nickname === nickname);
}

async function signOut() {
  const before = count(UNAUTH);
  // The second logout arrives while the first is still being handled, and `takeLeading` drops it.
  // That is why exactly one more UNAUTH is expected below.
  testApp.store.dispatch(logout());
  testApp.store.dispatch(logout());
  await testApp.waitForState(state => !state.tokens.access_token, 6000);
  // The push token is deleted in response to UNAUTH, so it can still exist when the access token
  // is already gone.
  await waitUntilUnregistered();
  expect(count(UNAUTH)).toBe(before + 1);
}

beforeAll(async () => {
  testApp = await startTestApp();
  await testApp.waitForState(state => state.init.appInitialized);
});

afterEach(async () => {
  // Must come before the sign-out, which sends a request to the server as well.
  testApp.sandbox.control.clearFaults();
  if (testApp.store.getState().session) await signOut();
});

test('registers the phone for the next player after a sign-out', async () => {
  await signIn('demo');
  await waitUntilRegistered('demo');
  await signOut();
  await signIn('Mirelle');
  await waitUntilRegistered('Mirelle');
});

// The delay of 3500 ms is longer than the 3000 ms that the sign-out waits, so the time limit ends
// the race. In both cases the notifications stop because the phone deletes its own push token,
// whatever the server still has.
test.each([
  ['rejects the request', {status: 403}],
  ['is too slow', {delay: 3500}],
])('completes the sign-out and stops notifications although the server %s', async (_, fault) => {
  await signIn('demo');
  await waitUntilRegistered('demo');
  testApp.sandbox.control.addFault({method: 'DELETE', path: '/notifications', ...fault});
  await signOut();
  await signIn('Mirelle');
  await waitUntilRegistered('Mirelle');
});

test.each([
  [
    'the server',
    () => testApp.sandbox.control.addFault({path: '/notifications', status: 503, times: 2}),
  ],
  [
    'the push service',
    () => {
      const {pushNotifications} =
        require('#/platform/pushNotifications') as typeof import('#/platform/pushNotifications');
      const getToken = jest.spyOn(pushNotifications, 'getToken');
      // The second rejection is a plain string, because the worker must retry after anything that
      // isn't a NotificationsDeniedError. Later calls reach the real method again.
      getToken.mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce('offline');
    },
  ],
])('retries the registration after an error of %s', async (_, fail) => {
  fail();
  await signIn('demo');
  await waitUntilRegistered('demo');
});

test('updates the switch in the settings when a retry has succeeded', async () => {
  await signIn('demo');
  await waitUntilRegistered('demo');
  toggle(false);
  await waitUntilUnregistered();
  const shown: boolean[] = [];
  let last = testApp.store.getState().pushSwitch;
  const stop = testApp.store.subscribe(() => {
    const {pushSwitch} = testApp.store.getState();
    // Records, for each finished attempt, whether the phone was registered at that moment. The
    // failed first attempt clears the pending value and adds false. The retry has no trigger, but
    // still creates a new state object, which adds true.
    if (pushSwitch !== last && pushSwitch.pendingValue === undefined)
      shown.push(localStorage.getItem('deviceToken') !== null);
    last = pushSwitch;
  });
  testApp.sandbox.control.addFault({method: 'POST', path: '/notifications', status: 403});
  toggle(true);
  await waitUntilRegistered('demo');
  // The token is cached before the worker reports the attempt, so the last report may still be on
  // its way.
  await pause();
  stop();
  expect(shown).toEqual([false, true]);
});

test('retries a failing registration with growing delays until the player turns notifications off', async () => {
  testApp.sandbox.control.addFault({path: '/notifications', status: 503, times: 999});
  const before = count('REGISTER_DEVICE_REQUEST');
  await signIn('demo');
  await pause(3000);
  const tries = count('REGISTER_DEVICE_REQUEST') - before;
  // Two to four tries are accepted in this time. A single one would mean that nothing was retried.
  expect(tries).toBeGreaterThan(1);
  expect(tries).toBeLessThan(5);
  // The change wins the race against the waiting retry, and the worker then takes the opted-out
  // path, which sends no registration.
  toggle(false);
  await pause();
  testApp.store.dispatch(onlineAction());
  await pause();
  expect(count('REGISTER_DEVICE_REQUEST') - before).toBe(tries);
  testApp.sandbox.control.clearFaults();
  toggle(true);
  await waitUntilRegistered('demo');
});

test('deletes the refresh token before a slow sign-out is complete', async () => {
  await signIn('demo');
  await waitUntilRegistered('demo');
  testApp.sandbox.control.addFault({method: 'DELETE', path: '/notifications', delay: 1500});
  // The refresh is still running when the player signs out after 50 ms. Its late success must not
  // bring the deleted refresh token back.
  testApp.sandbox.control.addFault({path: '/auth/v1/oauth/token', delay: 200});
  const grants = count('REFRESH_ACCESS_TOKEN_SUCCESS');
  testApp.store.dispatch(accessTokenExpiring());
  await pause(50);
  testApp.store.dispatch(logout());
  await testApp.waitForState(() => localStorage.getItem('secure/refresh_token') === null);
  await testApp.waitForState(() => count('REFRESH_ACCESS_TOKEN_SUCCESS') > grants);
  await pause();
  // The slow DELETE request still holds up the sign-out here, so the access token hasn't been
  // cleared yet.
  expect(testApp.store.getState().tokens.access_token).toBeDefined();
  expect(localStorage.getItem('secure/refresh_token')).toBeNull();
});

test('stops notifications after an offline sign-out as soon as the network returns', async () => {
  const {pushNotifications} =
    require('#/platform/pushNotifications') as typeof import('#/platform/pushNotifications');
  await signIn('demo');
  await waitUntilRegistered('demo');
  testApp.sandbox.control.addFault({method: 'DELETE', path: '/notifications', status: 403});
  const unregister = jest.spyOn(pushNotifications, 'unregister');
  // Only the first attempt fails. With the server refusing as well, the player stays registered
  // until the worker tries again on ONLINE.
  unregister.mockRejectedValueOnce(new Error('offline'));
  testApp.store.dispatch(logout());
  await testApp.waitForState(() => unregister.mock.calls.length);
  await pause();
  expect(getRegisteredPlayers()).toEqual(['demo']);
  testApp.store.dispatch(onlineAction());
  await waitUntilUnregistered();
});

test('replaces the push token of the previous player before it registers the next player', async () => {
  const {pushNotifications} =
    require('#/platform/pushNotifications') as typeof import('#/platform/pushNotifications');
  await signIn('demo');
  await waitUntilRegistered('demo');
  testApp.sandbox.control.addFault({method: 'DELETE', path: '/notifications', status: 403});
  // `spyOn` returns the existing mock if the method is already spied on. Without clearing its
  // calls, the wait below could end too early.
  const unregister = jest.spyOn(pushNotifications, 'unregister').mockClear();
  // The first rejection hits the cleanup after the sign-out. The second hits the registration of
  // Mirelle, which finds demo as the owner, gives up and is retried. Only the third call deletes
  // the old token.
  unregister.mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce('still offline');
  testApp.store.dispatch(logout());
  await testApp.waitForState(() => unregister.mock.calls.length);
  await signIn('Mirelle');
  await waitUntilRegistered('Mirelle');
});

test('cancels a pending registration when the player signs out', async () => {
  testApp.sandbox.control.addFault({method: 'POST', path: '/notifications', delay: 200});
  await signIn('demo');
  await testApp.waitForState(
    () => count('REGISTER_DEVICE_REQUEST') > count('REGISTER_DEVICE_SUCCESS'),
  );
  // The owner is stored before the request is sent, so the push token is deleted even though
  // `deviceToken` was never cached.
  await signOut();
  // Longer than the 200 ms by which the server delays the registration, so a late response would
  // have arrived by now.
  await pause(300);
  expect(getRegisteredPlayers()).toEqual([]);
});

test('remembers for each player that notifications are turned off', async () => {
  const {fetchCurrentSessionRequest} = require('#/auth/session/actions');
  await signIn('demo');
  await waitUntilRegistered('demo');
  toggle(false);
  await waitUntilUnregistered();
  const sessions = count('FETCH_CURRENT_SESSION_SUCCESS');
  // Loading the session again also triggers the worker, which must still respect the player's
  // choice.
  testApp.store.dispatch(fetchCurrentSessionRequest());
  await testApp.waitForState(() => count('FETCH_CURRENT_SESSION_SUCCESS') > sessions);
  await pause();
  expect(getRegisteredPlayers()).toEqual([]);

  await signOut();
  await signIn('Mirelle');
  await waitUntilRegistered('Mirelle');
  await signOut();
  await signIn('demo');
  await pause();
  expect(getRegisteredPlayers()).toEqual([]);
  toggle(true);
  await waitUntilRegistered('demo');
  // Both changes are queued and handled in order, so the last one decides.
  toggle(false);
  toggle(true);
  // The player is still registered at first, so without this pause the next wait could succeed
  // before the changes are processed.
  await pause();
  await waitUntilRegistered('demo');
});

test('only registers the phone after the player has allowed notifications', async () => {
  localStorage.setItem('push/permission', 'denied');
  await signIn('demo');
  toggle(true);
  await pause();
  expect(getRegisteredPlayers()).toEqual([]);
  localStorage.removeItem('push/permission');
  // A denial counts as final and isn't retried, so a new trigger is needed.
  toggle(true);
  await waitUntilRegistered('demo');
});

test('registers the phone when the player returns from allowing notifications in its settings', async () => {
  const {pushNotifications} =
    require('#/platform/pushNotifications') as typeof import('#/platform/pushNotifications');
  const ask = jest.spyOn(pushNotifications, 'requestPermission');
  // Returning to the app must neither ask for permission nor start another attempt while
  // notifications are denied, already registered or turned off. The first pause lets the previous
  // attempt finish, so that its calls and actions aren't counted.
  const returnWithoutEffect = async () => {
    await pause();
    ask.mockClear();
    const before = count('NOTIFICATIONS_TOGGLED');
    testApp.store.dispatch(appStateActive());
    await pause();
    expect(ask).not.toHaveBeenCalled();
    expect(count('NOTIFICATIONS_TOGGLED')).toBe(before);
  };
  localStorage.setItem('push/permission', 'denied');
  await signIn('demo');
  await returnWithoutEffect();

  localStorage.removeItem('push/permission');
  testApp.store.dispatch(appStateActive());
  await waitUntilRegistered('demo');
  await returnWithoutEffect();

  toggle(false);
  await waitUntilUnregistered();
  await returnWithoutEffect();
  expect(getRegisteredPlayers()).toEqual([]);
});

test('reports each tapped notification once, as soon as the app can open a screen', async () => {
  // The category is free text here and says when the tap happened, which makes the order of the
  // reports readable.
  const tap = (category: string) =>
    dispatchEvent(new CustomEvent('tappednotification', {detail: {category}}));
  const reported = () =>
    testApp.actions
      .filter(({type}) => type === 'NOTIFICATION_CLICKED')
      .map(({payload}) => (payload as {notification: {category: string}}).notification.category);

  tap('signed out');
  await signIn('demo');
  tap('no screens yet');
  await pause();
  expect(reported()).toEqual([]);
  testApp.store.dispatch(appNavigatorLoaded());
  tap('running');
  await pause();
  expect(reported()).toEqual(['signed out', 'no screens yet', 'running']);

  await signOut();
  await signIn('Mirelle');
  // Opening the screens for the next player must not report the earlier taps again.
  testApp.store.dispatch(appNavigatorLoaded());
  tap('next player');
  await pause();
  expect(reported()).toEqual(['signed out', 'no screens yet', 'running', 'next player']);
});

test('ends the worker when the store is closed', () => {
  const {createAppStore} = require('#/app/createAppStore') as typeof import('#/app/createAppStore');
  const {store} = createAppStore();
  // The worker loops endlessly, so it has no normal end of its own and must be stopped by closing
  // the store.
  const worker = store.runSaga(require('./deviceTokens').watchDeviceTokens);
  store.close();
  expect(worker.isRunning()).toBe(false);
});
