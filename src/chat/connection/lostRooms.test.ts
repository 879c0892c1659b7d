/*
 * Checks when the chat tries again to join a room it has dropped out of, and when it stops and
 * removes the room. `enterRoom` runs one worker saga against a test store and replaces the
 * connection with a function that notes the second of each sent stanza and schedules prepared
 * answers. These answers take the same path as the stanzas that a test injects: through the store,
 * then to the worker. The clock is faked, so a test starts with a kick or refusal, advances the
 * time and compares the join times.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {runSaga, type Saga, stdChannel} from 'redux-saga';
import {all, call} from 'redux-saga/effects';
import {setupChannel} from '#/chat/state/channels/thunks';
import {connectedAction} from '#/chat/state/connectionState';
import {receiveCountersAction} from '#/chat/state/counters/actions';
import {rejoinRoom} from '#/chat/state/rooms/actions';
import {parseMeta} from '#/chat/state/rooms/parseMeta';
import {joinTracker, metaTracker} from '#/chat/state/rooms/trackers';
import type {ChatThunk} from '#/chat/state/services';
import {createChatStore, mockChatApi} from '../../../tests/chatStore';
import {watchLostRooms} from './joinWorkers';
import {rootConvertor} from './stanzas/rootConvertor';
import {watchMeta, watchNextCounters} from './workers';

const room = {channelId: 'team-1', channelType: 'TEAM'} as const;
const JOIN_CONFIRMATION = joinTracker.actions.success({
  result: 'team-1_me',
  entities: {
    members: {},
    channelMemberIds: {channelId: 'team-1', userId: 'me'},
    subscriptions: {'team-1': 'SOME'},
  },
  request: room,
});

/**
 * The sender is the room's occupant `me`, the same user as in `JOIN_CONFIRMATION`, so these
 * presences concern the player's own membership.
 */
const makePresenceStanza = (type: string, content: string) =>
  `<presence from='team-1@rooms.test/me' type='${type}'>${content}</presence>`;
const KICK_PRESENCE = makePresenceStanza(
  'unavailable',
  `<x><item affiliation='none' role='none'/></x>`,
);
const makeRefusal = (condition: string) =>
  makePresenceStanza('error', `<error><${condition}/></error>`);

/** Runs one of the chat's workers in a store with a room that was joined in the background. */
function enterRoom(worker: Saga, joinResponses: (UnknownAction | string)[] = []) {
  const {dispatch, getState} = createChatStore();
  const channel = stdChannel<UnknownAction>();
  const start = Date.now();
  const joins: number[] = [];
  const enqueue = (kind: string) => {
    if (kind !== 'send') return;
    joins.push(Math.floor((Date.now() - start) / 1000));
    // Answers arrive in a later timer, after the code that sent the join has finished. The array
    // is read only then, so a test can change it in place to alter later answers.
    setTimeout(() => joinResponses.forEach(receive));
  };
  const put = (action: ChatThunk | UnknownAction): unknown => {
    // Thunks get `put` as their dispatch, so the actions they dispatch reach the worker too.
    if (typeof action === 'function')
      return action(put as never, getState, {chatConnection: {enqueue}} as never);
    // The store comes first, so that a worker woken by the channel already sees the updated state.
    dispatch(action);
    channel.put(action);
    return action;
  };
  const receive = (answer: UnknownAction | string) =>
    put(typeof answer === 'string' ? (rootConvertor({data: answer}, getState) as never) : answer);

  dispatch(connectedAction());
  dispatch(setupChannel(room));
  // The channel doesn't buffer, so the worker, which starts on the next line, misses this
  // confirmation and simply finds the room joined.
  receive(JOIN_CONFIRMATION);
  runSaga({channel, dispatch: put as never, getState}, worker);
  return {getState, joins, receive};
}

// This also fakes `Date.now()`, from which `enterRoom` calculates the join times.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// After a quick failure, the gaps double: 5, 10, 20 and 40 s give joins at 0, 5, 15, 35 and 75. A
// confirmation followed by another kick doesn't reset them. Without a response, the gaps of 35 and
// 40 s are the first two delays plus 30 s each.
test.each<[string, (UnknownAction | string)[], number[]]>([
  ['removes the player each time', [JOIN_CONFIRMATION, KICK_PRESENCE], [0, 5, 15, 35, 75]],
  ['is unavailable', [makeRefusal('service-unavailable')], [0, 5, 15, 35, 75]],
  ['does not respond', [], [0, 35, 75]],
  ['denies access', [makeRefusal('forbidden')], [0]],
  ['accepts the player', [JOIN_CONFIRMATION], [0]],
])('retries at the right times to join a lost room that %s', async (_, responses, expected) => {
  const {joins, receive} = enterRoom(watchLostRooms, responses);
  receive(KICK_PRESENCE);
  await jest.advanceTimersByTimeAsync(100_000);
  expect(joins).toEqual(expected);
});

function* watchRooms() {
  yield all([call(watchNextCounters), call(watchLostRooms)]);
}

test('retries the first join with growing delays if the room is unavailable', async () => {
  const outage = makeRefusal('service-unavailable');
  const {joins, receive} = enterRoom(watchRooms, [outage]);
  // The refusal stands for a first join that `enqueue` never saw, so the recorded times start with
  // the retry at 5 rather than 0.
  receive(outage);
  await jest.advanceTimersByTimeAsync(100_000);
  expect(joins).toEqual([5, 15, 35, 75]);
});

test.each([
  ['never opened', false, false],
  ['opened before', true, false],
  ['on screen', true, true],
])(
  'removes a deleted room that was %s after several failed joins',
  async (_, isOpened, isOnScreen) => {
    mockChatApi(() => 404);
    const {getState, joins, receive} = enterRoom(watchRooms, [makeRefusal('item-not-found')]);
    if (isOpened) {
      receive(metaTracker.actions.request({...room, recordId: room.channelId}));
      receive(metaTracker.actions.success({...parseMeta({}, room.channelId), request: room}));
      receive(JOIN_CONFIRMATION);
    }
    receive(KICK_PRESENCE);
    // Adds refusals that don't answer the worker's own joins. They must neither shift the retry
    // times nor keep the room alive.
    if (isOnScreen) setInterval(() => receive(makeRefusal('item-not-found')), 12_000);
    // By 300 s, the join at 155 has failed but the last one at 315 is still to come, so the room
    // must still exist.
    await jest.advanceTimersByTimeAsync(300_000);
    expect(getState().channels).toHaveProperty(room.channelId);
    await jest.advanceTimersByTimeAsync(3_600_000);
    expect(joins).toEqual([0, 5, 15, 35, 75, 155, 315]);
    expect(getState().channels).toEqual({});
  },
);

test('joins a room once it has been created', async () => {
  const responses: (UnknownAction | string)[] = [makeRefusal('item-not-found')];
  const {getState, joins, receive} = enterRoom(watchRooms, responses);
  receive(KICK_PRESENCE);
  await jest.advanceTimersByTimeAsync(10_000);
  // The joins at 0 and 5 were refused. The one at 15 gets this confirmation, which ends the
  // retries.
  responses.splice(0, 1, JOIN_CONFIRMATION);
  await jest.advanceTimersByTimeAsync(100_000);
  expect(joins).toEqual([0, 5, 15]);
  expect(getState().subscriptions).toEqual({'team-1': 'SOME'});
});

test('joins a room that first rejected a new member after their invitation', async () => {
  const {joins, receive} = enterRoom(watchNextCounters, [makeRefusal('forbidden')]);
  const count = async () => {
    receive(receiveCountersAction({counters: {}}));
    // Leaves time for the refusal to arrive before the next counters.
    await jest.advanceTimersByTimeAsync(1000);
  };
  receive(rejoinRoom({channelId: room.channelId}));
  await count();
  await count();
  // The second counters must not cause another join, because the room has refused access. Only the
  // invitation below makes the next counters try again.
  expect(joins).toHaveLength(1);
  receive(`<message from='team-1@rooms.test'><x><invite/></x></message>`);
  await count();
  expect(joins).toHaveLength(2);
});

test('removes a room when the player is no longer a member, even if it was never opened', () => {
  const {getState, receive} = enterRoom(watchMeta);
  // Unlike `KICK_PRESENCE`, this stanza carries the reason `removed`. The room disappears at once,
  // without advancing the clock.
  receive(
    makePresenceStanza(
      'unavailable',
      `<x><item affiliation='none'><reason>removed</reason></item></x>`,
    ),
  );
  expect(getState().channels).toEqual({});
});
