import {act, fireEvent, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {userQueueSubscribed, userQueueUnsubscribed} from '#/matchmaking/data/queues/events';
import {getQueuesByEntity} from '#/matchmaking/data/queues/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {getHubQueuesArgs} from '../useActiveQueue';
import {QueuePanel} from './QueuePanel';
import {useQueuePanel} from './useQueuePanel';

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
  act(() => jest.advanceTimersByTime(89_000));
  expect(screen.getByText('QUEUE_COOLDOWN')).toBeTruthy();
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.getByText('PLAY')).toBeTruthy();
});

test('ignores the second press of a double tap when joining or leaving a queue', async () => {
  jest.useFakeTimers();
  const sent: string[] = [];
  zelvanApi.setAdapter(async config => {
    if (config.method !== 'get') sent.push(config.method ?? '');
    return {data: {payload: {id: 'h'}}, config, status: 200, statusText: '', headers: {}};
  });
  const state = {session: {guid: 'me'}, queues_next: queues} as unknown as Partial<RootState>;
  const {store} = renderInApp(<QueuePanel hubId="h" />, {state});
  const entity = {queueId: 'q', entityId: 'h', insertedAt: new Date().toISOString()};
  const tapTwice = async ({dataActionType: type}: {dataActionType: string}) => {
    fireEvent.press(screen.getByTestId('queueButton'));
    await act(() => jest.advanceTimersByTimeAsync(100));
    act(() => void store.dispatch({type, payload: {entity}, meta: {userId: 'me'}}));
    fireEvent.press(screen.getByTestId('queueButton'));
    await act(() => jest.advanceTimersByTimeAsync(1000));
  };
  await tapTwice(userQueueSubscribed);
  expect(sent).toEqual(['post']);
  await tapTwice(userQueueUnsubscribed);
  expect(sent).toEqual(['post', 'delete']);
});
