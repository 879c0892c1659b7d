import {runSaga, stdChannel} from 'redux-saga';
import {UpgradableConnection} from '#/auth/realtime/connection';
import {getPollDelay, type PollConditions} from './getPollDelay';
import {userQueueUnsubscribed} from './queues/events';
import {leaveQueue} from './queues/requests';
import {refetchMatchesAfterQueueExit, refetchOverdueCheckIns} from './worker';

const NEVER = Number.POSITIVE_INFINITY;
const DISCONNECTED: PollConditions = {
  isWaitingForMatch: false,
  isInLiveMatch: false,
  isInForeground: true,
  isOnline: true,
  isRealtimeConnected: false,
  failureCount: 0,
};

test.each<[string, Partial<PollConditions>, number, number]>([
  ['nothing goes on', {isRealtimeConnected: true}, NEVER, NEVER],
  ['a match may begin that no push would tell', {}, 30, 60],
  ['nothing goes on, in the background', {isInForeground: false}, NEVER, NEVER],
  ['pushes arrive', {isWaitingForMatch: true, isRealtimeConnected: true}, NEVER, NEVER],
  [
    'there is no network',
    {isWaitingForMatch: true, isOnline: false, failureCount: 2},
    NEVER,
    NEVER,
  ],
  ['in a queue', {isWaitingForMatch: true}, 4.5, 5.5],
  ['in a queue, in the background', {isWaitingForMatch: true, isInForeground: false}, 30, 60],
  ['in a live match', {isInLiveMatch: true}, 30, 60],
  ['one list was lost', {isRealtimeConnected: true, failureCount: 1}, 0.9, 1.1],
  ['the platform is down, in a queue', {isWaitingForMatch: true, failureCount: 20}, 9, 11],
  ['the platform is down', {failureCount: 20}, 30, 60],
  ['a failure in the background', {isInForeground: false, failureCount: 1}, 30, 60],
])('the pause when %s', (_, conditions, shortest, longest) => {
  const seconds = (luck: number) =>
    Math.round(getPollDelay({...DISCONNECTED, ...conditions}, luck)) / 1000;
  expect([seconds(0), seconds(1)]).toEqual([shortest, longest]);
});

test.each([
  ['has time left', '2030-01-01T02:00:00Z', []],
  ['has no end that can be read', null, []],
  ['never ends', '2030-01-01T00:01:00Z', [65, 70, 80, 100, 140, 220, 380, 700, 1340, 2620]],
])(
  'when the list is asked, in seconds, whether a check-in is over that %s',
  async (_, endTime, expected) => {
    jest.useFakeTimers({now: Date.parse('2030-01-01T00:00:00Z')});
    const start = Date.now();
    const getConnection = () =>
      ({isReady: () => true}) as ReturnType<UpgradableConnection['getConnection']>;
    jest.spyOn(UpgradableConnection.prototype, 'getConnection').mockImplementation(getConnection);
    const state = {
      session: {guid: 'me'},
      time: {entity: {serverTimeOffset: 0}},
      userMatches: {entities: {'me|m': {id: 'm', state: 'CHECK_IN'}}, requests: {}},
      matches: {entities: {m: {id: 'm', checkIn: {endTime}}}},
    };
    const requestTimes: number[] = [];
    const dispatch = () => requestTimes.push((Date.now() - start) / 1000);
    const task = runSaga({dispatch, getState: () => state}, refetchOverdueCheckIns, 'me');
    await jest.advanceTimersByTimeAsync(2 * 3_600_000 - 1);
    task.cancel();
    expect(requestTimes).toEqual(expected);
    jest.useRealTimers();
  },
);

const out = {type: userQueueUnsubscribed.dataActionType, payload: {entity: {queueId: 'q'}}};
const late = {...out, payload: {entity: {cooldown: '2030-01-01T00:00:00Z'}}};
const leave = (id: string) => leaveQueue.success('', undefined, {id, userId: 'me'});
const CHECK_IN = {'me|m': {id: 'm', state: 'CHECK_IN'}};

test.each([
  ['sees no match', [out], {}, [5, 10]],
  ['sees it by then', [out], CHECK_IN, []],
  ['has let one go', [late], {}, []],
  ['has left', [leave('q'), out], {}, []],
  ['has left, and hears so first', [out, leave('q')], {}, []],
  ['has left another', [leave('other'), out], {}, [5, 10]],
])(
  'when a match is looked for, in seconds, whose player is out of the queue and %s',
  async (_, actions, entities, expected) => {
    jest.useFakeTimers();
    const start = Date.now();
    const state = {session: {guid: 'me'}, userMatches: {entities, requests: {}}};
    const requestTimes: number[] = [];
    const dispatch = () => requestTimes.push((Date.now() - start) / 1000);
    const channel = stdChannel();
    const task = runSaga(
      {channel, dispatch, getState: () => state},
      refetchMatchesAfterQueueExit,
      'me',
    );
    for (const action of actions) channel.put(action);
    await jest.advanceTimersByTimeAsync(3_600_000);
    task.cancel();
    expect(requestTimes).toEqual(expected);
    jest.useRealTimers();
  },
);
