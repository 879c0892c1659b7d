/*
 * Runs the whole app against a sandbox server, and observes the realtime connection through the
 * actions that reach the store. All tests share one app, so their order matters: subscriber `a`
 * from the first test stays until the test about shared bindings removes it, and the sign-out
 * comes last. Each event carries a number `n` that no other test uses. With a reused number,
 * `waitUntilBound` could succeed because of an old event.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {appStateActive} from '#/core/device/appState';
import {offlineAction, onlineAction} from '#/core/device/connectivity';
import {pause} from '../../../tests/pause';
import {startTestApp, type TestApp} from '../../../tests/testApp';
import {accessTokenExpiring, logout} from '../tokens/actions';
import type {SocketActionCreator} from './socketActions';

type UserEvent = SocketActionCreator<{userId?: string}>;

const HUB = 'hub_left';

let testApp: TestApp;
let hubLeft: UserEvent;
let userId: string;

/**
 * One app serves all tests, so they compare this with the count at their own start.
 */
const countResumes = () => testApp.actions.filter(({type}) => type === 'REALTIME_RESUMED').length;
/**
 * Counts only actions of the type `hubs/left/data`, which `socketMiddleware` dispatches for the
 * subscriptions made here.
 */
const countReceived = (n: number) =>
  testApp.actions.filter(
    ({type, payload}) => type === hubLeft.dataActionType && (payload as {n: number}).n === n,
  ).length;
/**
 * To unsubscribe, pass the same `channelUserId` as before, because the middleware finds the
 * binding by its channel and event.
 */
const setSubscription = (channelUserId: string, id: string, subscribe = true) =>
  testApp.store.dispatch(hubLeft({userId: channelUserId}, {id, subscribe}) as UnknownAction);

const sendEvent = (n: number, event = HUB) =>
  testApp.sandbox.world.emitToPlayer(userId, event, {n});

/** Sends an event until the app receives it, because a new binding isn't active immediately. */
const waitUntilBound = (n: number) =>
  testApp.waitForState(() => {
    // Sends the event again at each check, so the app may receive `n` several times. Exact counts
    // are only valid for numbers sent once with `sendEvent`.
    sendEvent(n);
    return countReceived(n);
  });

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  userId = testApp.sandbox.world.demoPlayer.id;
  // Loaded only after `startTestApp` has finished. The import at the top of this file is only a
  // type and doesn't load the module.
  const {createSocketAction} = require('./socketActions') as typeof import('./socketActions');
  const {getHubUserLeftEvent} =
    require('./privateUserChannel') as typeof import('./privateUserChannel');
  hubLeft = createSocketAction('hubs', 'left', getHubUserLeftEvent);
});

test('only receives events of the signed-in user, even with a binding from before the sign-in', async () => {
  // Any player except the signed-in one will do. With the same player, event 2 would rightly
  // arrive.
  const other = [...testApp.sandbox.world.players.keys()][1] as string;
  setSubscription(userId, 'a');
  setSubscription(other, 'a');
  await testApp.waitForState(state => state.session);
  await waitUntilBound(1);
  testApp.sandbox.world.emitToPlayer(other, HUB, {n: 2});
  sendEvent(3, 'hub_joined');
  // Events 2 and 3 were sent before 4, so their absence after this wait means more than a delay.
  await waitUntilBound(4);
  expect([countReceived(2), countReceived(3)]).toEqual([0, 0]);
});

test('restores bindings and reports missed events after a disconnection and after a new token', async () => {
  const resumesBefore = countResumes();
  testApp.sandbox.control.realtime.dropConnections(600);
  await testApp.waitForState(() => countResumes() === resumesBefore + 1);
  await waitUntilBound(5);

  const first = testApp.store.getState().tokens.access_token;
  // The refreshed token makes `upgradeWorker` open a new connection. Subscriber `a` doesn't
  // subscribe again, so event 6 shows that the registry has moved its handler.
  testApp.store.dispatch(accessTokenExpiring());
  await testApp.waitForState(state => state.tokens.access_token !== first);
  await testApp.waitForState(() => countResumes() === resumesBefore + 2);
  await waitUntilBound(6);
});

test('replaces an expired token when it reconnects', async () => {
  const resumesBefore = countResumes();
  // Must come before the drop, so that the reconnect presents a token that the server refuses.
  // `edgeSaga` then passes it to `replaceRefusedToken`.
  testApp.sandbox.world.logins.expireAccessTokens();
  testApp.sandbox.control.realtime.dropConnections();
  await testApp.waitForState(() => countResumes() === resumesBefore + 1);
  await waitUntilBound(13);
});

test('reconnects immediately when the app returns to the foreground', async () => {
  const resumesBefore = countResumes();
  // Use the longest reconnect delay, so that no scheduled attempt comes before the app's return.
  const random = jest.spyOn(Math, 'random').mockReturnValue(1);
  testApp.sandbox.control.realtime.dropConnections(1600);
  await pause(1650);
  testApp.store.dispatch(appStateActive());
  // `appStateActive` makes `edgeSaga` call `checkConnection`. With a longer limit, a scheduled
  // reconnect could also fulfil this condition.
  await testApp.waitForState(() => countResumes() === resumesBefore + 1, 1500);
  random.mockRestore();
});

test('delivers a message to all handlers although one of them throws', async () => {
  const {bind} = require('./edge') as typeof import('./edge');
  const unbind = bind(`private-user-${userId}`, 'hub_joined', () => {
    throw new Error('unreadable');
  });
  const message = new Promise(resolve => bind(`private-user-${userId}`, 'hub_joined', resolve));
  await waitUntilBound(7);
  sendEvent(8, 'hub_joined');
  expect(await message).toEqual({n: 8});
  unbind();
});

test('shares one binding between subscribers until the last one unsubscribes', async () => {
  const {channelEvents} = require('./socketMiddleware') as typeof import('./socketMiddleware');
  const getSubscriberIds = () => channelEvents.get(`private-user-${userId}/${HUB}`)?.bindIds;
  setSubscription(userId, 'b');
  setSubscription(userId, 'b');
  // This ID never subscribed, so removing it must not change the list or end the binding.
  setSubscription(userId, 'stranger', false);
  expect(getSubscriberIds()).toEqual(['a', 'b']);
  setSubscription(userId, 'a', false);
  sendEvent(9);
  await waitUntilBound(10);
  expect(countReceived(9)).toBe(1);
  setSubscription(userId, 'b', false);
  // The last removal deletes the whole entry, so the result is undefined instead of an empty list.
  expect(getSubscriberIds()).toBeUndefined();
});

test('reports missed events after a short network loss that the connection survives', () => {
  const resumesBefore = countResumes();
  // Only the change from offline to online counts. The first action has no `OFFLINE` before it,
  // and the last comes after `reportNetworkReturn` has finished.
  for (const action of [onlineAction(), offlineAction(), onlineAction(), onlineAction()])
    testApp.store.dispatch(action);
  expect(countResumes()).toBe(resumesBefore + 1);
});

test('reports missed events only once if the network loss also ends the connection', async () => {
  const {isRealtimeConnected} = require('./edge') as typeof import('./edge');
  const resumesBefore = countResumes();
  testApp.store.dispatch(offlineAction());
  testApp.sandbox.control.realtime.dropConnections();
  // If the app still considered itself connected, `reportNetworkReturn` would report at once, and
  // the reconnect would report a second time.
  await testApp.waitForState(() => !isRealtimeConnected());
  testApp.store.dispatch(onlineAction());
  setSubscription(userId, 'a');
  await waitUntilBound(14);
  expect(countResumes()).toBe(resumesBefore + 1);
  setSubscription(userId, 'a', false);
});

test('receives no events after the sign-out', async () => {
  setSubscription(userId, 'a');
  // Proves that the binding works before the sign-out. Otherwise, event 12 could be missing for
  // another reason.
  await waitUntilBound(11);
  testApp.store.dispatch(logout());
  await testApp.waitForState(state => !state.tokens.access_token);
  sendEvent(12);
  await pause(50);
  expect(countReceived(12)).toBe(0);
});
