import type {UnknownAction} from '@reduxjs/toolkit';
import {take} from 'redux-saga/effects';
import {createAppStore} from '#/app/createAppStore';
import type {RootState} from '#/app/rootReducer';
import {newChannelAddedAction} from '#/chat/state/channels/actions';
import {parseMeta} from '#/chat/state/rooms/parseMeta';
import {loadAndSubscribeToChannels} from '#/chat/state/rooms/thunks';
import {metaTracker} from '#/chat/state/rooms/trackers';
import {ME} from '../../../tests/chatStore';
import {ChatConnection} from './ChatConnection';
import {watchGroupChatInvites} from './workers';

const [ONE, OTHER] = ['match-1', 'match-2'];

function start() {
  const chatConnection = new ChatConnection();
  const sent = jest.spyOn(chatConnection, 'enqueue');
  const {store} = createAppStore({session: {guid: ME}} as RootState, {
    chatConnection,
    hostApi: {emit() {}},
  });
  const actions: UnknownAction[] = [];
  store.runSaga(watchGroupChatInvites);
  store.runSaga(function* record() {
    while (true) actions.push(yield take('*'));
  });
  for (const channelId of [ONE, OTHER])
    store.dispatch(newChannelAddedAction({channelId, channelType: 'MATCH_ROOM'}));
  const receive = (data: string) => chatConnection.onMessage({data});
  const hooks = chatConnection as unknown as Record<'onConnect' | 'onDisconnect', () => void>;
  return {
    store,
    sent,
    receive,
    lose: () => hooks.onDisconnect(),
    reconnect() {
      jest.spyOn(chatConnection, 'isReconnect').mockReturnValue(true);
      hooks.onConnect();
    },
    payloads: (type: string) =>
      actions.filter(action => action.type === type).map(({payload}) => payload),
    occupant: (room: string, who: string, type = '') =>
      receive(
        `<presence from='${room}@rooms.test/${who}'${type && ` type='${type}'`}><x><item affiliation='member'/></x></presence>`,
      ),
    loadRoom(...userIds: string[]) {
      const room = parseMeta({members: userIds.map(u => ({u, v: {n: u}}))}, ONE);
      store.dispatch(metaTracker.actions.success({...room, request: {channelId: ONE}}));
    },
  };
}

beforeEach(() => void jest.useFakeTimers());
afterEach(() => void jest.useRealTimers());

test('a burst of messages, each announced by its typing, draws the views once', () => {
  const {store, receive, loadRoom} = start();
  loadRoom(ME, 'ann');
  const draw = jest.fn(() => store.getState().channelMessageIds[ONE]?.length);
  store.subscribe(draw);
  for (const id of ['1', '2', '3']) {
    const head = `<message from='${ONE}@rooms.test/ann' type='groupchat'`;
    receive(`${head}><composing/></message>`);
    receive(
      `${head} id='${id}' mam_id='${id}' stamp='2026-05-17T16:48:23Z'><body>gg</body></message>`,
    );
  }
  jest.advanceTimersByTime(20);
  expect(draw.mock.results).toEqual([{type: 'return', value: 3}]);
});

test('friends who all say at once how available they are draw the views once', () => {
  const {store, receive} = start();
  const draw = jest.fn(() => Object.keys(store.getState().vCards));
  store.subscribe(draw);
  const friends = ['ann', 'bob', 'cem'];
  for (const who of friends) {
    receive(`<presence from='${who}@chat.test/pc'><show>dnd</show></presence>`);
  }
  jest.advanceTimersByTime(20);
  expect(draw.mock.results).toEqual([{type: 'return', value: friends}]);
});

test("friends' presences are one update, two seconds after the first", () => {
  const {receive, payloads} = start();
  receive(`<presence from='ann@chat.test/pc'/>`);
  jest.advanceTimersByTime(1999);
  receive(`<presence from='bob@chat.test/pc'/>`);
  receive(`<presence from='ann@chat.test/pc' type='unavailable'/>`);
  jest.advanceTimersByTime(1);
  expect(payloads('CHAT_PRESENCES')).toEqual([{ann: false, bob: true}]);
});

test('after a reconnection friends stay online until its first batch, or its silence, says otherwise', () => {
  const {store, receive, lose, reconnect} = start();
  const online = () => Object.keys(store.getState().chatPresences);
  for (const who of ['ann', 'bob']) receive(`<presence from='${who}@chat.test/pc'/>`);
  jest.advanceTimersByTime(2000);
  // The next stream breaks before it has told of anybody.
  for (let stream = 0; stream < 2; stream++) {
    reconnect();
    jest.advanceTimersByTime(1000);
    lose();
  }
  reconnect();
  receive(`<presence from='ann@chat.test/pc'/>`);
  receive(`<presence from='cem@chat.test/pc'/>`);
  jest.advanceTimersByTime(1999);
  expect(online()).toEqual(['ann', 'bob']);
  jest.advanceTimersByTime(1);
  expect(online()).toEqual(['ann', 'cem']);

  lose();
  reconnect();
  expect(online()).toEqual(['ann', 'cem']);
  jest.advanceTimersByTime(60_000);
  expect(online()).toEqual([]);
});

test("a room's first presence shows at once, the next in one batch in which each one's last counts", () => {
  const {store, loadRoom, occupant, payloads} = start();
  const online = () =>
    Object.entries(store.getState().groupChatPresences).flatMap(([id, is]) => (is ? id : []));
  loadRoom(ME, 'ann', 'bob', 'cem');
  occupant(ONE, 'ann');
  for (const type of ['', 'unavailable']) occupant(ONE, 'bob', type);
  for (const type of ['', 'unavailable', '']) occupant(ONE, 'cem', type);
  jest.advanceTimersByTime(4999);
  expect(online()).toEqual([`${ONE}_ann`]);
  jest.advanceTimersByTime(60_000);
  expect(online()).toEqual([`${ONE}_ann`, `${ONE}_cem`]);
  expect(payloads('GROUP_CHAT_BATCH_PRESENCE_UPDATE')).toHaveLength(2);
});

test('all rooms are joined at once, and once', () => {
  const {store, sent, occupant} = start();
  store.dispatch(loadAndSubscribeToChannels());
  store.dispatch(loadAndSubscribeToChannels());
  expect(sent).toHaveBeenCalledTimes(2);
  occupant(ONE, ME);
  expect(store.getState().subscriptions).toEqual({});
  occupant(OTHER, ME);
  expect(store.getState().subscriptions).toEqual({[ONE]: 'SOME', [OTHER]: 'SOME'});
});

test('who is not listed in a room joins when the invitation comes; a sign-out ends the wait', () => {
  const {store, sent, loadRoom, receive} = start();
  loadRoom('ann');
  receive(`<message from='${OTHER}@rooms.test'><x><invite/></x></message>`);
  expect(sent).not.toHaveBeenCalled();
  receive(`<message from='${ONE}@rooms.test'><x><invite/></x></message>`);
  expect(sent.mock.calls).toEqual([
    ['send', [expect.stringContaining(`to='${ONE}@rooms.test/me'`)]],
  ]);

  const next = start();
  next.loadRoom('ann');
  for (const app of [store, next.store]) app.dispatch({type: 'UNAUTH'});
  jest.advanceTimersByTime(60_000);
  expect(next.sent).not.toHaveBeenCalled();
});
