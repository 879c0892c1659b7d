/*
 * Renders the chat list and single rows with a prepared store, then dispatches actions or advances
 * the clock and checks what is on the screen. The time-outs and the change of date depend on fake
 * timers, which are replaced by real ones after each test.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {fetchCountersAction, receiveCountersAction} from '#/chat/state/counters/actions';
import {getCounters} from '#/chat/state/counters/thunks';
import {RESPONSE_TIMEOUT_MS} from '#/chat/state/timers';
import {getTeamV2} from '#/teams/data/requests';
import type {TeamRecord} from '#/teams/data/types';
import {renderInApp} from '../../../../tests/renderInApp';
import {ChannelLink} from './ChannelLink';
import {Chats} from './ChatsScreen';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('shows an error instead of an empty list if the chat service does not respond', () => {
  // The device must be online, because an empty list would otherwise lead to the offline screen
  // instead of the placeholder.
  const state = {session: {guid: 'me'}, internetConnection: true};
  const {actions, store} = renderInApp(<Chats />, {state: state as never});
  const asked = () => actions.filter(fetchCountersAction.match).length;
  expect(screen.getByTestId('chatPlaceholder')).toBeOnTheScreen();
  // The second round checks that a retry can time out as well, and that the error then appears
  // again.
  for (const count of [1, 2]) {
    act(() => void store.dispatch(getCounters() as never));
    act(() => jest.advanceTimersByTime(RESPONSE_TIMEOUT_MS));
    expect(screen.queryByText(/any chats yet/)).toBeNull();
    fireEvent.press(screen.getByRole('button', {name: 'Retry'}));
    // Each round asks twice, once through the dispatch above and once through the button, so the
    // totals are 2 and 4. Rendering the screen must not ask by itself.
    expect(asked()).toBe(2 * count);
    expect(screen.getByTestId('chatPlaceholder')).toBeOnTheScreen();
  }
  // An empty answer differs from no answer: only now may the screen say that there are no chats.
  act(() => void store.dispatch(receiveCountersAction({counters: {}})));
  expect(screen.getByText(/any chats yet/)).toBeOnTheScreen();
});

test('shows the date of the last message after midnight', async () => {
  // Months count from 0, so this is January 5, ten minutes before midnight.
  const evening = new Date(2027, 0, 5, 23, 50);
  jest.setSystemTime(evening);
  const counters = {ann: {channelId: 'ann', lastSent: evening.toISOString()}};
  renderInApp(<ChannelLink channelId="ann" />, {state: {counters} as never});
  expect(screen.getByText(/11:50/)).toBeOnTheScreen();
  // Moves the clock to 00:01 on the next day. No action is dispatched, so the row has to update by
  // itself.
  await act(() => jest.advanceTimersByTimeAsync(11 * 60_000));
  expect(screen.getByText('Jan 05')).toBeOnTheScreen();
});

test("shows a room's own name until its team is loaded, because a party has no team", () => {
  const channelId = 'team-1';
  // The store has the room's own name but no team, so the row must show the former and request the
  // latter.
  const state = {
    channels: {[channelId]: {channelId, channelType: 'TEAM'}},
    groupChatInfos: {[channelId]: {name: 'Friday squad'}},
  };
  const {actions, store} = renderInApp(<ChannelLink channelId={channelId} />, {
    state: state as never,
  });
  expect(screen.getByText('Friday squad')).toBeOnTheScreen();
  expect(actions).toContainEqual(expect.objectContaining({type: getTeamV2.request.type}));
  const team = {guid: '1', name: 'Night Owls'} as TeamRecord;
  // Once the team arrives, its name takes precedence over the room's.
  act(() => void store.dispatch(getTeamV2.success('id', team, {teamId: '1'})));
  expect(screen.getByText('Night Owls')).toBeOnTheScreen();
});
