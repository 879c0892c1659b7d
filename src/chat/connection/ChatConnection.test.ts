/*
 * Tests how the chat connection turns received stanzas into store updates, and which rooms it
 * joins. The tests use the app's real store but no socket: frames go straight into onMessage, and
 * the connect and disconnect hooks are called by hand. Outgoing stanzas are observed through a spy
 * on enqueue, incoming ones through the recorded actions, the state or the store's subscribers.
 * Because presences and renders are batched by time, fake timers decide when a batch is due.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {take} from 'redux-saga/effects';
import {createAppStore} from '#/app/createAppStore';
import type {RootState} from '#/app/rootReducer';
import {newChannelAddedAction, setActiveChannel} from '#/chat/state/channels/actions';
import {joinRoomsInBackground} from '#/chat/state/channels/thunks';
import {sendMessage} from '#/chat/state/messages/thunks';
import {parseMeta} from '#/chat/state/rooms/parseMeta';
import {loadAndSubscribeToChannels} from '#/chat/state/rooms/thunks';
import {metaTracker} from '#/chat/state/rooms/trackers';
import {CURRENT_USER_ID} from '../../../tests/chatStore';
import {ChatConnection} from './ChatConnection';
import {watchGroupChatInvites} from './joinWorkers';

const [ROOM_A, ROOM_B] = ['match-1', 'match-2'];

function startConnection(options?: ConstructorParameters<typeof ChatConnection>[0]) {
  const chatConnection = new ChatConnection(options);
  // The spy records a stanza even if enqueue then discards it because nobody is logged in. It has
  // to wrap this instance, since enqueue is a property that the constructor creates and not a
  // prototype method.
  const sent = jest.spyOn(chatConnection, 'enqueue');
  const {store} = createAppStore({session: {guid: CURRENT_USER_ID}} as RootState, {
    chatConnection,
    hostApi: {emit() {}},
  });
  const actions: UnknownAction[] = [];
  store.runSaga(watchGroupChatInvites);
  // Records the dispatched actions, so that a test can count batches and not just see the final
  // state. It must start before the actions that a test wants to find.
  store.runSaga(function* record() {
    while (true) actions.push(yield take('*'));
  });
  for (const channelId of [ROOM_A, ROOM_B])
    store.dispatch(newChannelAddedAction({channelId, channelType: 'MATCH_ROOM'}));
  const receive = (data: string) => chatConnection.onMessage({data});
  // The cast is needed because these hooks are protected. Normally the base class calls them when
  // the stream comes up or goes down.
  const hooks = chatConnection as unknown as Record<'onConnect' | 'onDisconnect', () => void>;
  return {
    store,
    sent,
    receive,
    disconnect: () => hooks.onDisconnect(),
    reconnect() {
      // With this mock, onConnect restores the previous session instead of starting a first one.
      // The mock stays in place for the rest of the test.
      jest.spyOn(chatConnection, 'isReconnect').mockReturnValue(true);
      hooks.onConnect();
    },
    getPayloads: (type: string) =>
      actions.filter(action => action.type === type).map(({payload}) => payload),
    // An empty type leaves the attribute out, which means "available" in XMPP.
    receivePresence: (room: string, userId: string, type = '') =>
      receive(
        `<presence from='${room}@rooms.test/${userId}'${type && ` type='${type}'`}><x><item affiliation='member'/></x></presence>`,
      ),
    // Stores metadata for ROOM_A only, so ROOM_B remains a room that isn't loaded.
    loadRoom(...userIds: string[]) {
      const room = parseMeta({members: userIds.map(u => ({u, v: {n: u}}))}, ROOM_A);
      store.dispatch(metaTracker.actions.success({...room, request: {channelId: ROOM_A}}));
    },
  };
}

beforeEach(() => void jest.useFakeTimers());
afterEach(() => void jest.useRealTimers());

test('renders a burst of messages and typing notifications only once', () => {
  const {store, receive, loadRoom} = startConnection();
  loadRoom(CURRENT_USER_ID, 'ann');
  const render = jest.fn(() => store.getState().channelMessageIds[ROOM_A]?.length);
  store.subscribe(render);
  for (const id of ['1', '2', '3']) {
    const head = `<message from='${ROOM_A}@rooms.test/ann' type='groupchat'`;
    receive(`${head}><composing/></message>`);
    receive(
      `${head} id='${id}' mam_id='${id}' stamp='2026-05-17T16:48:23Z'><body>gg</body></message>`,
    );
  }
  jest.advanceTimersByTime(20);
  // The results hold one entry per store notification. A single entry with the value 3 proves that
  // six stanzas caused one render, which already saw the three messages.
  expect(render.mock.results).toEqual([{type: 'return', value: 3}]);
});

test('renders simultaneous availability changes only once', () => {
  const {store, receive} = startConnection();
  const render = jest.fn(() => Object.keys(store.getState().vCards));
  store.subscribe(render);
  const friends = ['ann', 'bob', 'cem'];
  for (const userId of friends) {
    receive(`<presence from='${userId}@chat.test/pc'><show>dnd</show></presence>`);
  }
  jest.advanceTimersByTime(20);
  expect(render.mock.results).toEqual([{type: 'return', value: friends}]);
});

test("dispatches friends' presences in one batch, two seconds after the first", () => {
  const {receive, getPayloads} = startConnection();
  receive(`<presence from='ann@chat.test/pc'/>`);
  jest.advanceTimersByTime(1999);
  receive(`<presence from='bob@chat.test/pc'/>`);
  receive(`<presence from='ann@chat.test/pc' type='unavailable'/>`);
  jest.advanceTimersByTime(1);
  // The two seconds run from Ann's first presence, so Bob's waits for just 1 ms. Ann's later
  // "unavailable" replaces her earlier presence in the same batch.
  expect(getPayloads('CHAT_PRESENCES')).toEqual([{ann: false, bob: true}]);
});

test('keeps friends online after a reconnect until the first batch of presences or a timeout', () => {
  const {store, receive, disconnect, reconnect} = startConnection();
  const online = () => Object.keys(store.getState().chatPresences);
  for (const userId of ['ann', 'bob']) receive(`<presence from='${userId}@chat.test/pc'/>`);
  jest.advanceTimersByTime(2000);
  // Two connections are lost before any presence arrives.
  for (let stream = 0; stream < 2; stream++) {
    // Each of these streams ends after one second without a presence. The list of online friends
    // must survive both losses, not just the first.
    reconnect();
    jest.advanceTimersByTime(1000);
    disconnect();
  }
  reconnect();
  receive(`<presence from='ann@chat.test/pc'/>`);
  receive(`<presence from='cem@chat.test/pc'/>`);
  jest.advanceTimersByTime(1999);
  expect(online()).toEqual(['ann', 'bob']);
  jest.advanceTimersByTime(1);
  // The first batch replaces the old list as a whole. Bob isn't in it, so he is now offline.
  expect(online()).toEqual(['ann', 'cem']);

  disconnect();
  reconnect();
  expect(online()).toEqual(['ann', 'cem']);
  // No presence arrives on this stream, so only the timeout can empty the list.
  jest.advanceTimersByTime(60_000);
  expect(online()).toEqual([]);
});

test("dispatches a room's first presence at once, and the final state of the next ones in a batch", () => {
  const {store, loadRoom, receivePresence, getPayloads} = startConnection();
  // Members who have left can remain in the state with the value false, so they are filtered out
  // here.
  const online = () =>
    Object.entries(store.getState().groupChatPresences).flatMap(([id, is]) => (is ? id : []));
  loadRoom(CURRENT_USER_ID, 'ann', 'bob', 'cem');
  receivePresence(ROOM_A, 'ann');
  for (const type of ['', 'unavailable']) receivePresence(ROOM_A, 'bob', type);
  for (const type of ['', 'unavailable', '']) receivePresence(ROOM_A, 'cem', type);
  jest.advanceTimersByTime(4999);
  expect(online()).toEqual([`${ROOM_A}_ann`]);
  jest.advanceTimersByTime(60_000);
  expect(online()).toEqual([`${ROOM_A}_ann`, `${ROOM_A}_cem`]);
  // One action is for Ann's immediate presence and one for the batch. In the batch, Bob ends
  // offline and Cem ends online, whatever happened in between.
  expect(getPayloads('GROUP_CHAT_BATCH_PRESENCE_UPDATE')).toHaveLength(2);
});

test('joins all rooms at the same time, and only once', () => {
  const {store, sent, receivePresence} = startConnection();
  store.dispatch(loadAndSubscribeToChannels());
  store.dispatch(loadAndSubscribeToChannels());
  // One join per room. While a bulk join is pending, subscribeToGroupChannels ignores further
  // calls.
  expect(sent).toHaveBeenCalledTimes(2);
  // A presence from the player's own address in a room confirms the join. The subscriptions are
  // stored together, once no room is pending, so the state is still empty after the first
  // confirmation.
  receivePresence(ROOM_A, CURRENT_USER_ID);
  expect(store.getState().subscriptions).toEqual({});
  receivePresence(ROOM_B, CURRENT_USER_ID);
  expect(store.getState().subscriptions).toEqual({[ROOM_A]: 'SOME', [ROOM_B]: 'SOME'});
});

test('after a reconnect, only joins the room on screen and rooms with unsent messages', () => {
  const connection = startConnection({disableSubscribeToHubs: true});
  const {store, sent, receivePresence} = connection;
  const roomIds = [ROOM_A, ROOM_B, 'match-3'];
  // Takes the room id from the recipient of each sent presence, for example "match-1" from
  // to='match-1@…'. The result follows the order of roomIds, and repeated joins of a room don't
  // show.
  const getJoinedRooms = () =>
    roomIds.filter(id =>
      sent.mock.calls.some(([, [stanza]]) => /^<presence.* to='(.*?)@/.exec(stanza)?.[1] === id),
    );
  store.dispatch(
    joinRoomsInBackground(roomIds.map(channelId => ({channelId, channelType: 'MATCH_ROOM'}))),
  );
  for (const id of roomIds) receivePresence(id, CURRENT_USER_ID);
  expect(getJoinedRooms()).toEqual(roomIds);
  store.dispatch(setActiveChannel(ROOM_A));
  store.dispatch(sendMessage({channelId: ROOM_B, body: 'gg'}));

  connection.disconnect();
  // Forgets the joins from before the disconnect. Otherwise match-3, which is neither on screen
  // nor has an unsent message, would still be found below.
  sent.mockClear();
  connection.reconnect();
  expect(getJoinedRooms()).toEqual([ROOM_A, ROOM_B]);
});

test('joins a room when its invitation arrives, unless the player has signed out', () => {
  const {store, sent, loadRoom, receive} = startConnection();
  loadRoom('ann');
  receive(`<message from='${ROOM_B}@rooms.test'><x><invite/></x></message>`);
  expect(sent).not.toHaveBeenCalled();
  receive(`<message from='${ROOM_A}@rooms.test'><x><invite/></x></message>`);
  expect(sent.mock.calls).toEqual([
    ['send', [expect.stringContaining(`to='${ROOM_A}@rooms.test/me'`)]],
  ]);

  const next = startConnection();
  next.loadRoom('ann');
  for (const app of [store, next.store]) app.dispatch({type: 'UNAUTH'});
  jest.advanceTimersByTime(60_000);
  expect(next.sent).not.toHaveBeenCalled();
});
