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
let me: string;

const countGaps = () => testApp.actions.filter(({type}) => type === 'REALTIME_RESUMED').length;
const heard = (n: number) =>
  testApp.actions.filter(
    ({type, payload}) => type === hubLeft.dataActionType && (payload as {n: number}).n === n,
  ).length;
const follow = (userId: string, id: string, subscribe = true) =>
  testApp.store.dispatch(hubLeft({userId}, {id, subscribe}) as UnknownAction);

const push = (n: number, event = HUB) => testApp.sandbox.world.emitToPlayer(me, event, {n});

/** Sends an event until the app receives it, because a new binding isn't active immediately. */
const isBound = (n: number) =>
  testApp.waitForState(() => {
    push(n);
    return heard(n);
  });

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  me = testApp.sandbox.world.demoPlayer.id;
  const {createSocketAction} = require('./socketActions') as typeof import('./socketActions');
  const {getHubUserLeftEvent} =
    require('./privateUserChannel') as typeof import('./privateUserChannel');
  hubLeft = createSocketAction('hubs', 'left', getHubUserLeftEvent);
});

test('only receives events of the signed-in user, even with a binding from before the sign-in', async () => {
  const other = [...testApp.sandbox.world.players.keys()][1] as string;
  follow(me, 'a');
  follow(other, 'a');
  await testApp.waitForState(state => state.session);
  await isBound(1);
  testApp.sandbox.world.emitToPlayer(other, HUB, {n: 2});
  push(3, 'hub_joined');
  await isBound(4);
  expect([heard(2), heard(3)]).toEqual([0, 0]);
});

test('restores bindings and reports missed events after a disconnection and after a new token', async () => {
  const gaps = countGaps();
  testApp.sandbox.control.realtime.dropConnections(600);
  await testApp.waitForState(() => countGaps() === gaps + 1);
  await isBound(5);

  const first = testApp.store.getState().tokens.access_token;
  testApp.store.dispatch(accessTokenExpiring());
  await testApp.waitForState(state => state.tokens.access_token !== first);
  await testApp.waitForState(() => countGaps() === gaps + 2);
  await isBound(6);
});

test('replaces an expired token when it reconnects', async () => {
  const gaps = countGaps();
  testApp.sandbox.world.logins.expireAccessTokens();
  testApp.sandbox.control.realtime.dropConnections();
  await testApp.waitForState(() => countGaps() === gaps + 1);
  await isBound(13);
});

test('reconnects immediately when the app returns to the foreground', async () => {
  const gaps = countGaps();
  // Use the longest reconnect delay, so that no scheduled attempt comes before the app's return.
  const random = jest.spyOn(Math, 'random').mockReturnValue(1);
  testApp.sandbox.control.realtime.dropConnections(1600);
  await pause(1650);
  testApp.store.dispatch(appStateActive());
  await testApp.waitForState(() => countGaps() === gaps + 1, 1500);
  random.mockRestore();
});

test('delivers a message to all handlers although one of them throws', async () => {
  const {bind} = require('./edge') as typeof import('./edge');
  const unbind = bind(`private-user-${me}`, 'hub_joined', () => {
    throw new Error('unreadable');
  });
  const message = new Promise(resolve => bind(`private-user-${me}`, 'hub_joined', resolve));
  await isBound(7);
  push(8, 'hub_joined');
  expect(await message).toEqual({n: 8});
  unbind();
});

test('shares one binding between subscribers until the last one unsubscribes', async () => {
  const {channelEvents} = require('./socketMiddleware') as typeof import('./socketMiddleware');
  const bound = () => channelEvents.get(`private-user-${me}/${HUB}`)?.bindIds;
  follow(me, 'b');
  follow(me, 'b');
  follow(me, 'stranger', false);
  expect(bound()).toEqual(['a', 'b']);
  follow(me, 'a', false);
  push(9);
  await isBound(10);
  expect(heard(9)).toBe(1);
  follow(me, 'b', false);
  expect(bound()).toBeUndefined();
});

test('reports missed events after a short network loss that the connection survives', () => {
  const gaps = countGaps();
  for (const action of [onlineAction(), offlineAction(), onlineAction(), onlineAction()])
    testApp.store.dispatch(action);
  expect(countGaps()).toBe(gaps + 1);
});

test('reports missed events only once if the network loss also ends the connection', async () => {
  const {isRealtimeConnected} = require('./edge') as typeof import('./edge');
  const gaps = countGaps();
  testApp.store.dispatch(offlineAction());
  testApp.sandbox.control.realtime.dropConnections();
  await testApp.waitForState(() => !isRealtimeConnected());
  testApp.store.dispatch(onlineAction());
  follow(me, 'a');
  await isBound(14);
  expect(countGaps()).toBe(gaps + 1);
  follow(me, 'a', false);
});

test('receives no events after the sign-out', async () => {
  follow(me, 'a');
  await isBound(11);
  testApp.store.dispatch(logout());
  await testApp.waitForState(state => !state.tokens.access_token);
  push(12);
  await pause(50);
  expect(heard(12)).toBe(0);
});
