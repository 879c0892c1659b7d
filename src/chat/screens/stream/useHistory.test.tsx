import {act} from '@testing-library/react-native';
import {connectedAction, reconnectedAction} from '#/chat/state/connectionState';
import {receiveHistoryMessagesAction} from '#/chat/state/history/actions';
import {selectPagedBackTo} from '#/chat/state/history/selectors';
import {makeMessage} from '../../../../tests/chatStore';
import {renderInApp} from '../../../../tests/renderInApp';
import {useHistory} from './useHistory';

const channelId = 'ann';

/** Reads the end of a hundred messages. */
function readTheEnd() {
  let history: ReturnType<typeof useHistory>;
  function Reader() {
    history = useHistory({channelId});
    return null;
  }
  const {store} = renderInApp(<Reader />, {state: {session: {guid: 'me'}} as never});
  const dispatch = (action: {type: string}) => act(() => void store.dispatch(action));

  function answer(queryId: string) {
    const state = store.getState();
    const last = Number(selectPagedBackTo(state, {channelId})?.id.slice(-3) ?? 100);
    const size = Math.min(last, state.historyRequests.asked[channelId] ?? 0);
    const page = Array.from({length: size}, (_, place) => makeMessage(last - size + place + 1));
    const messages = Object.fromEntries(page.map(message => [message.id, message]));
    const isComplete = size === last;
    const query = {channelId, queryId, oldest: page[0], messageReactions: {}};
    dispatch(receiveHistoryMessagesAction({...query, messages, isComplete}));
  }
  /** How many messages are shown once all that was asked for has come. */
  function settle() {
    for (let turn = 0; turn < 10; turn++) {
      act(() => jest.advanceTimersByTime(10));
      Object.keys(store.getState().historyRequests.queries).forEach(answer);
    }
    return history.messages.length;
  }
  return {dispatch, settle, scrollUp: () => act(() => history.loadOlder())};
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('who reads at the end can scroll up, also after a gap in which nothing was said', () => {
  const {dispatch, settle, scrollUp} = readTheEnd();
  dispatch(connectedAction());
  expect(settle()).toBe(20);
  scrollUp();
  expect(settle()).toBe(39);
  dispatch(reconnectedAction());
  settle();
  scrollUp();
  expect(settle()).toBeGreaterThan(20);
});
