/*
 * Renders the friend requests screen against a mocked server and checks which presses lead to an
 * answer. The adapter removes a sender from `waitingIds` when an answer gets through, so the tests
 * read that variable to see what the server received. Fake timers place each press at an exact
 * moment relative to earlier presses, responses and moves of the list. Tests with a slow server
 * load the list with `pass()` first and set the delay afterwards, because `pass()` doesn't wait
 * for a delayed response.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {
  friendRequestReceivedAction,
  friendRequestsUpdateAction,
} from '#/users/data/friendRequests/events';
import {renderInApp} from '../../../tests/renderInApp';
import {FriendRequestsScreen} from './FriendRequestsScreen';

/** Senders of the unanswered requests on the mocked server. */
let waitingIds: string[];
let responseDelay: number;
let isOffline = false;
// The delay and the offline check come before the removal, so `waitingIds` changes only when the
// response is due, and a failed answer leaves it as it was. Without a request body, `users` is
// empty and nothing is removed.
zelvanApi.setAdapter(async config => {
  const {users = []} = config.data ? JSON.parse(config.data) : {};
  if (responseDelay) await new Promise(resolve => setTimeout(resolve, responseDelay));
  if (isOffline) throw new Error('No response');
  waitingIds = waitingIds.filter(id => !users.includes(id));
  const createdAt = new Date().toISOString();
  const requests = waitingIds.map(id => ({createdAt, user: {id, nickname: id}}));
  const payload = config.method === 'get' ? requests : {users};
  return {data: {payload}, status: 200, statusText: '', headers: {}, config};
});

const pass = (ms = 0) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));
const me = {session: {guid: 'me'}} as unknown as Partial<RootState>;

beforeEach(() => {
  waitingIds = ['Ann', 'Bob', 'Cyd'];
  responseDelay = 0;
  // The fake clock also drives `performance.now()`, which `useIntendedAnswers` reads, so `pass`
  // moves its time limits too.
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
});
afterEach(() => jest.useRealTimers());

test('answers one request after a double tap, and two requests after two slower taps', async () => {
  renderInApp(<FriendRequestsScreen />, {state: me});
  await pass();
  const tap = async () => {
    const [first] = screen.getAllByText('Accept');
    expect(first).toBeEnabled();
    fireEvent.press(first as never);
    await pass(200);
  };
  // The taps come at 0, 200 and 500 ms. The second is within 350 ms of the first and is ignored.
  // The third is also measured from the first, because an ignored press isn't recorded.
  await tap();
  await tap();
  expect(waitingIds).toEqual(['Bob', 'Cyd']);
  await pass(100);
  await tap();
  expect(waitingIds).toEqual(['Cyd']);
});

/** Matches the buttons of all requests, with or without a nickname, but not "Accept All". */
const createNamePattern = (action: 'Accept' | 'Decline') => new RegExp(`^${action}(,|$)`);
const press = (action: 'Accept' | 'Decline', row: number) =>
  fireEvent.press(screen.getAllByRole('button', {name: createNamePattern(action)})[row] as never);

test('answers a request after each press if the player presses the same button twice a second', async () => {
  renderInApp(<FriendRequestsScreen />, {state: me});
  await pass();
  responseDelay = 400;
  for (const remainingIds of [['Bob', 'Cyd'], ['Cyd'], []]) {
    // From the second round on, the press comes 500 ms after the last one and 100 ms after a row
    // has gone. It still counts, because the same button within 1000 ms is a repeat.
    press('Accept', 0);
    await pass(500);
    expect(waitingIds).toEqual(remainingIds);
  }
});

test('answers fifty requests with fifty presses', async () => {
  waitingIds = Array.from({length: 50}, (_, number) => `player ${number}`);
  renderInApp(<FriendRequestsScreen />, {state: me});
  await pass();
  responseDelay = 500;
  for (let remaining = 49; remaining >= 0; remaining--) {
    const name = `${remaining % 2 ? 'Accept' : 'Decline'}, ${waitingIds[0]}`;
    fireEvent.press(screen.getByRole('button', {name}));
    // The row disappears only when `pass` returns.
    await pass(550);
    // Presses are 1100 ms apart, too far to be repeats, so each relies on the list having been
    // still since the response at 500 ms.
    await pass(550);
    expect(waitingIds).toHaveLength(remaining);
  }
});

test.each([
  ['in another row', 0, '', 'Accept', 1],
  ['on another button', 0, '', 'Decline', 0],
  ['if another device has answered a request', 1, 'Ann', 'Accept', 0],
  // At the end of a long list, the rows above the removed one move down.
  ['if another device has answered the last request', 1, 'Cyd', 'Accept', 0],
] as const)(
  'right after the list has moved, ignores a press %s',
  async (_, firstRow, answeredId, action, row) => {
    const {store} = renderInApp(<FriendRequestsScreen />, {state: me});
    await pass();
    responseDelay = 500;
    press('Accept', firstRow);
    await pass(600);
    const event = friendRequestsUpdateAction({accepted_users: [{id: answeredId}]}, 'me');
    act(() => void store.dispatch(event));
    // The list moved 100 ms ago or just now, and this isn't the button pressed first, so the press
    // is dropped and two requests remain.
    press(action, row);
    await pass(600);
    expect(waitingIds).toHaveLength(2);
    press(action, row);
    await pass(600);
    expect(waitingIds).toHaveLength(1);
  },
);

/** Adds a request to the mocked server, and creates its event. Events can lack the nickname. */
function createRequest(id: string) {
  waitingIds = [...waitingIds, id];
  const request = {created_at: new Date().toISOString(), requesting_user: {id}};
  return friendRequestReceivedAction(request, 'me');
}

test('still reacts to presses while requests are added at the end of the list', async () => {
  const {store} = renderInApp(<FriendRequestsScreen />, {state: me});
  await pass();
  press('Decline', 0);
  await pass(200);
  act(() => void store.dispatch(createRequest('Dan')));
  await pass(200);
  // Ann's row went about 400 ms ago. Dan's arrival doesn't count as a move, so this press accepts
  // Bob.
  press('Accept', 0);
  await pass();
  expect(waitingIds).toEqual(['Cyd', 'Dan']);
});

test('ignores a press on a slow button if the next request has just taken its place', async () => {
  renderInApp(<FriendRequestsScreen />, {state: me});
  await pass();
  responseDelay = 1500;
  press('Decline', 0);
  await pass(1600);
  for (const remainingIds of [['Bob', 'Cyd'], ['Cyd']]) {
    // The first press here comes 1600 ms after the previous one, so it's no repeat, and 100 ms
    // after Ann's row has gone, so it's ignored. The second finds the list still and declines Bob.
    press('Decline', 0);
    await pass(1600);
    expect(waitingIds).toEqual(remainingIds);
  }
});

test('repeats an answer that has failed, and then answers the next request', async () => {
  renderInApp(<FriendRequestsScreen />, {state: me});
  await pass();
  isOffline = true;
  press('Accept', 0);
  await pass(500);
  isOffline = false;
  for (const remainingIds of [['Bob', 'Cyd'], ['Cyd']]) {
    responseDelay = 400;
    press('Accept', 0);
    await pass(500);
    expect(waitingIds).toEqual(remainingIds);
  }
});

test('removes a request that was answered on another device when the list is reopened', async () => {
  const {store} = renderInApp(<FriendRequestsScreen />, {state: me});
  await pass();
  screen.unmount();
  waitingIds = ['Bob', 'Cyd'];
  // The new store starts with the old state, which still contains Ann, so it takes a new fetch to
  // remove her.
  renderInApp(<FriendRequestsScreen />, {state: store.getState()});
  await pass();
  expect(screen.queryByText('Ann')).toBeNull();
  expect(screen.getByText('Bob')).toBeOnTheScreen();
});
