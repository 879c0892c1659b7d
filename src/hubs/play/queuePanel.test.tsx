import {act, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {getQueuesByEntity} from '#/matchmaking/data/queues/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {queuesOfHub} from '../useActiveQueue';
import {useQueuePanel} from './useQueuePanel';

const {requestId} = getQueuesByEntity.getRequestIdAndPagination(queuesOfHub('h'));
const queues = {
  entities: {q: {id: 'q', entityId: 'h', open: true}},
  requests: {[requestId]: {status: 'loaded', result: ['q']}},
};
const Panel = () => <Text>{useQueuePanel('h').state}</Text>;

test('the player may join again as soon as the cooldown ends, though nothing else happens', () => {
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
