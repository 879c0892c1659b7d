import type {UnknownAction} from '@reduxjs/toolkit';
import {appStateActive} from '#/core/device/appState';
import {offlineAction, onlineAction} from '#/core/device/connectivity';
import {pause} from '../../../tests/pause';
import {startTestApp, type TestApp} from '../../../tests/testApp';
import {accessTokenExpiring, logout} from '../tokens/actions';
import type {SocketActionCreator} from './socketActions';

type UserEvent = SocketActionCreator<{userId?: string}>;

const HUB = 'hub_left';

let road: TestApp;
let hubLeft: UserEvent;
let me: string;

const countGaps = () => road.actions.filter(({type}) => type === 'REALTIME_RESUMED').length;
const heard = (n: number) =>
  road.actions.filter(
    ({type, payload}) => type === hubLeft.dataActionType && (payload as {n: number}).n === n,
  ).length;
const follow = (userId: string, id: string, subscribe = true) =>
  road.store.dispatch(hubLeft({userId}, {id, subscribe}) as UnknownAction);

const push = (n: number, event = HUB) => road.sandbox.world.emitToPlayer(me, event, {n});

/** Pushes until the app hears it: a binding is on its way for a moment. */
const isBound = (n: number) =>
  road.waitForState(() => {
    push(n);
    return heard(n);
  });

beforeAll(async () => {
  road = await startTestApp({isSignedIn: true});
  me = road.sandbox.world.demoPlayer.id;
  const {createSocketAction} = require('./socketActions') as typeof import('./socketActions');
  const {getHubUserLeftEvent} =
    require('./privateUserChannel') as typeof import('./privateUserChannel');
  hubLeft = createSocketAction('hubs', 'left', getHubUserLeftEvent);
});

test('a binding made before the sign-in hears its own user, and nobody else', async () => {
  const other = [...road.sandbox.world.players.keys()][1] as string;
  follow(me, 'a');
  follow(other, 'a');
  await road.waitForState(state => state.session);
  await isBound(1);
  road.sandbox.world.emitToPlayer(other, HUB, {n: 2});
  push(3, 'hub_joined');
  await isBound(4);
  expect([heard(2), heard(3)]).toEqual([0, 0]);
});

test('after a drop and after a new token everything is bound again, and the gap is told', async () => {
  const gaps = countGaps();
  road.sandbox.control.realtime.dropConnections(600);
  await road.waitForState(() => countGaps() === gaps + 1);
  await isBound(5);

  const first = road.store.getState().tokens.access_token;
  road.store.dispatch(accessTokenExpiring());
  await road.waitForState(state => state.tokens.access_token !== first);
  await road.waitForState(() => countGaps() === gaps + 2);
  await isBound(6);
});

test('a token that was ended early is replaced when the connection needs it', async () => {
  const gaps = countGaps();
  road.sandbox.world.logins.expireAccessTokens();
  road.sandbox.control.realtime.dropConnections();
  await road.waitForState(() => countGaps() === gaps + 1);
  await isBound(13);
});

test('the app does not wait for a growing delay when the phone comes back', async () => {
  const gaps = countGaps();
  // With the longest delays, the next attempt by itself is far off.
  const random = jest.spyOn(Math, 'random').mockReturnValue(1);
  road.sandbox.control.realtime.dropConnections(1600);
  await pause(1650);
  road.store.dispatch(appStateActive());
  await road.waitForState(() => countGaps() === gaps + 1, 1500);
  random.mockRestore();
});

test('one listener that fails keeps nobody from a message', async () => {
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

test('subscribers share one binding, which ends with the last of them', async () => {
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

test('a short loss of the network is told as a gap, though the connection outlives it', () => {
  const gaps = countGaps();
  for (const action of [onlineAction(), offlineAction(), onlineAction(), onlineAction()])
    road.store.dispatch(action);
  expect(countGaps()).toBe(gaps + 1);
});

test('a loss of the network that ends the connection too is told once', async () => {
  const {isRealtimeConnected} = require('./edge') as typeof import('./edge');
  const gaps = countGaps();
  road.store.dispatch(offlineAction());
  road.sandbox.control.realtime.dropConnections();
  await road.waitForState(() => !isRealtimeConnected());
  road.store.dispatch(onlineAction());
  follow(me, 'a');
  await isBound(14);
  expect(countGaps()).toBe(gaps + 1);
  follow(me, 'a', false);
});

test('nothing is heard after the sign-out', async () => {
  follow(me, 'a');
  await isBound(11);
  road.store.dispatch(logout());
  await road.waitForState(state => !state.tokens.access_token);
  push(12);
  await pause(50);
  expect(heard(12)).toBe(0);
});
