/*
 * Tests paging through a channel's history, before and after a reconnect, against a simulated
 * archive. `renderHistory` mounts a component that exposes the hook's latest result, and answers
 * the requests that it finds in the store. The tests alternate between an action, such as
 * scrolling up or reconnecting, and `waitForPages`, because nothing arrives until the requests are
 * answered.
 */
import {act} from '@testing-library/react-native';
import {useEffect} from 'react';
import {connectedAction, reconnectedAction} from '#/chat/state/connectionState';
import {receiveHistoryMessagesAction} from '#/chat/state/history/actions';
import {selectOldestPagedMessage} from '#/chat/state/history/selectors';
import {createMessage} from '../../../../tests/chatStore';
import {renderInApp} from '../../../../tests/renderInApp';
import {useHistory} from './useHistory';
import {useMessages} from './useMessages';

const channelId = 'ann';

/** Renders a chat whose archive contains this many messages. */
function renderHistory(saidBefore = 100) {
  let history: ReturnType<typeof useHistory>;
  const shown: string[] = [];
  let count = saidBefore;
  function Reader() {
    history = useHistory({channelId});
    const {messages, isComplete} = history;
    // Has no dependency list, so it records what is displayed after every render, including short
    // intermediate states.
    useEffect(() => void shown.push(`${isComplete ? 'all' : 'last'} ${messages.length}`));
    return null;
  }
  const {store, actions} = renderInApp(<Reader />, {state: {session: {guid: 'me'}} as never});
  const dispatch = (action: {type: string}) => act(() => void store.dispatch(action));

  function respond(queryId: string) {
    const state = store.getState();
    // The last three digits of an id are the message's number, so the archive must stay below 1000
    // messages. Without a loaded page, the newest message is the starting point.
    const last = Number(selectOldestPagedMessage(state, {channelId})?.id.slice(-3) ?? count);
    const size = Math.min(last, state.historyRequests.requestedCounts[channelId] ?? 0);
    // The page includes the message it starts from. After 81 to 100, the next page of 20 is 62 to
    // 81, so 39 messages are displayed, not 40.
    const page = Array.from({length: size}, (_, place) => createMessage(last - size + place + 1));
    const messages = Object.fromEntries(page.map(message => [message.id, message]));
    const isComplete = size === last;
    const query = {channelId, queryId, oldest: page[0], messageReactions: {}};
    dispatch(receiveHistoryMessagesAction({...query, messages, isComplete}));
  }
  /** Responds to all history requests, and returns how many messages are displayed then. */
  function waitForPages() {
    // Repeats, because an answer can lead to another request. The timers must advance first, so
    // that delayed requests reach the store.
    for (let turn = 0; turn < 10; turn++) {
      act(() => jest.advanceTimersByTime(10));
      Object.keys(store.getState().historyRequests.queries).forEach(respond);
    }
    return history.messages.length;
  }
  return {
    dispatch,
    waitForPages,
    scrollUp: () => act(() => history.loadOlder()),
    /** Loads the messages from before a reconnect again, as the list does near the top. */
    loadStaleMessages: () => act(() => void (history.staleMessageCount > 0 && history.loadOlder())),
    addMessages(more: number) {
      count += more;
    },
    /** Returns what was displayed since the last call, and how many pages were loaded. */
    takeChanges() {
      // `splice(0)` also empties the records, so the next call reports only what is new. The set
      // drops repeated renders with the same result.
      const pages = actions.splice(0).filter(receiveHistoryMessagesAction.match).length;
      return `${[...new Set(shown.splice(0))].join(', ')}; ${pages}`;
    },
  };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('loads older messages when the user scrolls up, also after a reconnect', () => {
  const {dispatch, waitForPages, scrollUp} = renderHistory();
  dispatch(connectedAction());
  expect(waitForPages()).toBe(20);
  scrollUp();
  expect(waitForPages()).toBe(39);
  dispatch(reconnectedAction());
  waitForPages();
  scrollUp();
  waitForPages();
  scrollUp();
  expect(waitForPages()).toBeGreaterThan(39);
});

// With 50 missed messages, the new page is 131 to 150 and doesn't reach the old ones, which end at
// 100. They are displayed together at first, 39 and 20, and then only the new page remains. With 5
// missed messages, the page begins at 86 and overlaps, so all 44 stay.
test.each([
  ['keeps all rows if there are no new messages', 100, 0, 'last 39; 2'],
  ['keeps all rows if there are a few new messages', 100, 5, 'last 39, last 44; 2'],
  [
    'loads only the last page if there are many new messages',
    100,
    50,
    'last 39, last 59, last 20; 1',
  ],
  ['keeps the beginning of a short chat', 15, 0, 'all 15; 1'],
  ['keeps an empty chat complete', 0, 0, 'all 0; 1'],
])('%s after a reconnect', (_, count, missed, expected) => {
  const {dispatch, waitForPages, scrollUp, loadStaleMessages, addMessages, takeChanges} =
    renderHistory(count);
  dispatch(connectedAction());
  waitForPages();
  scrollUp();
  waitForPages();
  // Discards the records of the setup, so that the expected text covers only the reconnect.
  takeChanges();

  addMessages(missed);
  dispatch(reconnectedAction());
  waitForPages();
  loadStaleMessages();
  waitForPages();
  expect(takeChanges()).toBe(expected);
});

test('includes day dividers in the number of rows that must be loaded again after a reconnect', () => {
  let lines: ReturnType<typeof useMessages> | undefined;
  function Reader() {
    lines = useMessages({channelId});
    return null;
  }
  const {store} = renderInApp(<Reader />, {state: {session: {guid: 'me'}} as never});
  const dispatch = (action: {type: string}) => act(() => void store.dispatch(action));
  // Delivers a page directly, without a request, with one message per day.
  const receive = (...days: number[]) => {
    const page = days.map(n => createMessage(n, {timestamp: `2026-03-${10 + n}T12:00:00.000000Z`}));
    const messages = Object.fromEntries(page.map(message => [message.id, message]));
    const query = {channelId, queryId: 'q', oldest: page[0], messageReactions: {}};
    dispatch(receiveHistoryMessagesAction({...query, messages, isComplete: false}));
  };
  dispatch(connectedAction());
  receive(1, 2, 3, 4, 5, 6);
  expect(lines?.staleRowCount).toBe(0);
  dispatch(reconnectedAction());
  receive(5, 6);
  // The old messages 1 to 4 take up eight rows, because a divider follows each of them. Message 5
  // is therefore at index 8, while a count of messages alone would point to message 3.
  expect(lines?.messageStream[lines.staleRowCount]?.id).toBe(createMessage(5).id);
});
