/*
 * Tests the queue panel with fake timers, a fake API and events dispatched by hand. The cooldown
 * test renders only the state, while the others press the real button through `openPanel` and
 * compare the writes that were sent. Since the button changes with events and not with responses,
 * the tests vary the order and the gaps between presses, responses and events.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {userQueueSubscribed, userQueueUnsubscribed} from '#/matchmaking/data/queues/events';
import {getQueuesByEntity} from '#/matchmaking/data/queues/requests';
import {userMatchesUpdated} from '#/matchmaking/data/userMatches/events';
import {renderInApp} from '../../../tests/renderInApp';
import {getHubQueuesArgs} from '../useActiveQueue';
import {QueuePanel} from './QueuePanel';
import {useQueuePanel} from './useQueuePanel';

/**
 * The id comes from the same arguments that the panel uses, so the panel finds this entry as its
 * loaded queue list.
 */
const {requestId} = getQueuesByEntity.getRequestIdAndPagination(getHubQueuesArgs('h'));
const queues = {
  entities: {q: {id: 'q', entityId: 'h', open: true}},
  requests: {[requestId]: {status: 'loaded', result: ['q'], lastRequested: Date.now()}},
};
const Panel = () => <Text>{useQueuePanel('h').state}</Text>;

test('enables the "Play" button when the cooldown ends, without any event', () => {
  jest.useFakeTimers();
  const cooldown = new Date(Date.now() + 90_000).toISOString();
  const state = {
    session: {guid: 'me'},
    queues_next: queues,
    userQueues: {entities: {me: {lastPlayed: {queueId: 'q', cooldown}}}, requests: {}},
  } as unknown as Partial<RootState>;
  renderInApp(<Panel />, {state});
  // The cooldown lasts 90 seconds: it still applies after 89, and one more second reaches its end
  // exactly.
  act(() => jest.advanceTimersByTime(89_000));
  expect(screen.getByText('QUEUE_COOLDOWN')).toBeTruthy();
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.getByText('PLAY')).toBeTruthy();
});

/** Renders the panel of an open queue. `sent` contains the methods of all writes. */
function openPanel({responseDelayMs = 0} = {}) {
  jest.useFakeTimers();
  const sent: string[] = [];
  // Reads are answered at once and not recorded. Only writes are recorded and delayed.
  zelvanApi.setAdapter(async config => {
    if (config.method !== 'get') {
      sent.push(config.method ?? '');
      // With fake timers, even a delay of 0 ends only when the test advances the time.
      await new Promise(resolve => setTimeout(resolve, responseDelayMs));
    }
    return {data: {payload: {id: 'h'}}, config, status: 200, statusText: '', headers: {}};
  });
  const state = {session: {guid: 'me'}, queues_next: queues} as unknown as Partial<RootState>;
  const {store} = renderInApp(<QueuePanel hubId="h" />, {state});
  return {
    sent,
    // The default entity fits the queue events. Match events pass their own.
    receive({dataActionType: type}: {dataActionType: string}, entity: object = queueEntry) {
      const meta = {userId: 'me', channel: 'private-user-me'};
      act(() => void store.dispatch({type, payload: {entity}, meta}));
    },
    // Presses first and waits afterwards, so `ms` is the gap before the test's next step. The
    // async timer function also lets promises settle in between.
    async pressAndWait(ms: number) {
      fireEvent.press(screen.getByTestId('queueButton'));
      await act(() => jest.advanceTimersByTimeAsync(ms));
    },
  };
}

const queueEntry = {queueId: 'q', entityId: 'h', insertedAt: new Date().toISOString()};

test('ignores the other presses of a triple tap when joining or leaving a queue', async () => {
  const {sent, receive, pressAndWait} = openPanel();
  // `sent` is never reset, so the expected writes add up over the two rounds.
  for (const [event, writes] of [
    [userQueueSubscribed, ['post']],
    [userQueueUnsubscribed, ['post', 'delete']],
  ] as const) {
    await pressAndWait(100);
    // The response has arrived, but the event hasn't.
    await pressAndWait(100);
    receive(event);
    // The third press hits the button just after the event has changed it, and must not trigger
    // the opposite action. The long wait then lets the pause end before the next round.
    await pressAndWait(1000);
    expect(sent).toEqual(writes);
  }
});

test('does not pause again if the response arrives after the button has changed', async () => {
  const {sent, receive, pressAndWait} = openPanel({responseDelayMs: 500});
  for (const event of [userQueueSubscribed, userQueueUnsubscribed]) {
    await pressAndWait(100);
    receive(event);
    // The event comes at 100 ms, the response at 500 and the next press at 800. A pause started by
    // the response could still swallow that press.
    await act(() => jest.advanceTimersByTimeAsync(700));
  }
  // No waiting is needed, because a write is recorded before its delay starts.
  await pressAndWait(0);
  expect(sent).toEqual(['post', 'delete', 'post']);
});

test('ignores presses just after a match was found or another player has declined', async () => {
  const {sent, receive, pressAndWait} = openPanel();
  receive(userQueueSubscribed);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // The first event turns the timer into the accept button, and the second brings the timer back.
  // The press right after each change must do nothing.
  for (const state of ['CHECK_IN', 'CANCELLED']) {
    receive(userMatchesUpdated, {id: 'm', entity: {id: 'h'}, playing: true, state});
    await pressAndWait(1000);
    expect(sent).toEqual([]);
  }
  // The pause is over by now, so the same button leaves the queue. This shows that the earlier
  // presses were ignored only for a time.
  await pressAndWait(0);
  expect(sent).toEqual(['delete']);
});
