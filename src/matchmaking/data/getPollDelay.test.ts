/*
 * Tests when the app asks again for matches and queues. The first table checks `getPollDelay` as a
 * plain function. The others run the worker's sagas with a fixed state and fake timers, and
 * compare the seconds at which a saga ends or dispatches.
 */
import {runSaga, stdChannel} from 'redux-saga';
import {UpgradableConnection} from '#/auth/realtime/connection';
import {getPollDelay, type PollConditions} from './getPollDelay';
import {userQueueUnsubscribed} from './queues/events';
import {getUserQueues, leaveQueue} from './queues/requests';
import {refetchMatchesAfterQueueExit, refetchOverdueCheckIns, waitForNextPoll} from './worker';

const NEVER = Number.POSITIVE_INFINITY;
/**
 * The starting point of the cases below, which override single conditions: the app is open and
 * online, nothing has failed, but no events can arrive.
 */
const DISCONNECTED: PollConditions = {
  isWaitingForMatch: false,
  isInLiveMatch: false,
  isInForeground: true,
  isOnline: true,
  isRealtimeConnected: false,
  failureCount: 0,
};

// The numbers are the delays in seconds for a `random` of 0 and 1. In a queue, 5 seconds vary by
// 10%, which gives 4.5 to 5.5. After 20 failures in a queue, the retry delay of 1 minute is capped
// at twice the poll interval, which gives 9 to 11.
test.each<[string, Partial<PollConditions>, number, number]>([
  ['the player isn’t waiting for a match', {isRealtimeConnected: true}, NEVER, NEVER],
  ['events can’t announce the start of a match', {}, 30, 60],
  [
    'the app is in the background and the player isn’t waiting',
    {isInForeground: false},
    NEVER,
    NEVER,
  ],
  ['events arrive', {isWaitingForMatch: true, isRealtimeConnected: true}, NEVER, NEVER],
  [
    'the phone is offline',
    {isWaitingForMatch: true, isOnline: false, failureCount: 2},
    NEVER,
    NEVER,
  ],
  ['the player is in a queue', {isWaitingForMatch: true}, 4.5, 5.5],
  [
    'the player is in a queue and the app in the background',
    {isWaitingForMatch: true, isInForeground: false},
    30,
    60,
  ],
  ['the player is in a live match', {isInLiveMatch: true}, 30, 60],
  ['one request has failed', {isRealtimeConnected: true, failureCount: 1}, 0.9, 1.1],
  [
    'many requests have failed and the player is in a queue',
    {isWaitingForMatch: true, failureCount: 20},
    9,
    11,
  ],
  ['many requests have failed', {failureCount: 20}, 30, 60],
  ['a request has failed in the background', {isInForeground: false, failureCount: 1}, 30, 60],
])('calculates the delay if %s', (_, conditions, shortest, longest) => {
  // Rounding to whole milliseconds removes floating-point errors, and `Infinity` stays `Infinity`.
  const seconds = (random: number) =>
    Math.round(getPollDelay({...DISCONNECTED, ...conditions}, random)) / 1000;
  expect([seconds(0), seconds(1)]).toEqual([shortest, longest]);
});

// A `result` of null stands for queues that haven't been loaded before. With `random` at 0.5, the
// urgent delay is 5000 × 1.0 = 5 seconds and the slow one is 30 × 1.5 = 45 seconds.
test.each([
  ['soon while the queues are loaded for the first time', 'idle', null, 5],
  ['soon while the queues are loaded after joining one', 'maybeMatched', 'me', 5],
  ['at the usual time while an idle player’s queues are polled', 'idle', 'me', 45],
] as const)('polls for matches %s', async (_, status, result, expectedSeconds) => {
  jest.useFakeTimers();
  jest.spyOn(Math, 'random').mockReturnValue(0.5);
  const start = Date.now();
  // The state must store the request under the same ID that the app derives from these arguments,
  // so the ID isn't written by hand.
  const {requestId} = getUserQueues.getRequestIdAndPagination({userId: 'me'});
  const state = {
    session: {guid: 'me'},
    internetConnection: true,
    userMatches: {entities: {}, requests: {}},
    userQueues: {entities: {}, requests: {[requestId]: {status: 'loading', result}}},
  };
  const task = runSaga({getState: () => state}, waitForNextPoll, 0, status);
  // Jumps from timer to timer until the saga ends, so the elapsed fake time is exactly the delay
  // that it chose.
  while (task.isRunning()) await jest.advanceTimersToNextTimerAsync();
  expect((Date.now() - start) / 1000).toBe(expectedSeconds);
  jest.useRealTimers();
  jest.restoreAllMocks();
});

// The clock starts at midnight, so the last deadline is at 60 seconds. Refetches follow 5, 10, 20,
// 40 seconds and so on after it, doubling up to 2560. An eleventh would come at 5180 seconds,
// within the tested time, so the list also proves that the saga gives up after ten.
test.each([
  ['still has time left', '2030-01-01T02:00:00Z', []],
  ['has an invalid end time', null, []],
  [
    'doesn’t end at its deadline',
    '2030-01-01T00:01:00Z',
    [65, 70, 80, 100, 140, 220, 380, 700, 1340, 2620],
  ],
])('refetches the matches at the right times if the check-in %s', async (_, endTime, expected) => {
  jest.useFakeTimers({now: Date.parse('2030-01-01T00:00:00Z')});
  const start = Date.now();
  // Realtime counts as connected here, so the expected refetches must happen even though events
  // could arrive.
  const getConnection = () =>
    ({isReady: () => true}) as ReturnType<UpgradableConnection['getConnection']>;
  jest.spyOn(UpgradableConnection.prototype, 'getConnection').mockImplementation(getConnection);
  // With an offset of 0, server time equals the fake clock, and the deadlines need no conversion.
  const state = {
    session: {guid: 'me'},
    time: {entity: {serverTimeOffset: 0}},
    userMatches: {entities: {'me|m': {id: 'm', state: 'CHECK_IN'}}, requests: {}},
    matches: {entities: {m: {id: 'm', checkIn: {endTime}}}},
  };
  const requestTimes: number[] = [];
  const dispatch = () => requestTimes.push((Date.now() - start) / 1000);
  const task = runSaga({dispatch, getState: () => state}, refetchOverdueCheckIns, 'me');
  // Stops 1 millisecond before the two-hour deadline of the first case, which therefore still has
  // time left.
  await jest.advanceTimersByTimeAsync(2 * 3_600_000 - 1);
  task.cancel();
  expect(requestTimes).toEqual(expected);
  jest.useRealTimers();
});

const exitEvent = {type: userQueueUnsubscribed.dataActionType, payload: {entity: {queueId: 'q'}}};
const exitEventWithCooldown = {...exitEvent, payload: {entity: {cooldown: '2030-01-01T00:00:00Z'}}};
/**
 * Builds the success action of a leave request. Its queue ID decides whether it explains an exit
 * event: `q` matches the event above, `other` doesn't.
 */
const leave = (id: string) => leaveQueue.success('', undefined, {id, userId: 'me'});
const CHECK_IN = {'me|m': {id: 'm', state: 'CHECK_IN'}};

// Two refetches, after 5 and 10 seconds, are expected if nothing explains the exit. A known
// check-in, a cooldown or the player's own leave request makes them unnecessary, and the leave
// request counts whether it comes before or after the event.
test.each([
  ['has no match yet', [exitEvent], {}, [5, 10]],
  ['already has the match', [exitEvent], CHECK_IN, []],
  ['has missed a check-in', [exitEventWithCooldown], {}, []],
  ['has left the queue', [leave('q'), exitEvent], {}, []],
  ['has left the queue, with the event before the response', [exitEvent, leave('q')], {}, []],
  ['has left another queue', [leave('other'), exitEvent], {}, [5, 10]],
])(
  'after a queue exit, refetches the matches at the right times if the player %s',
  async (_, actions, entities, expected) => {
    jest.useFakeTimers();
    const start = Date.now();
    const state = {
      session: {guid: 'me'},
      userMatches: {entities, requests: {}},
      matches: {entities: {}},
    };
    const requestTimes: number[] = [];
    const dispatch = () => requestTimes.push((Date.now() - start) / 1000);
    // The saga takes its actions from this channel, so it must be running before the actions are
    // put, or it would miss them.
    const channel = stdChannel();
    const task = runSaga(
      {channel, dispatch, getState: () => state},
      refetchMatchesAfterQueueExit,
      'me',
    );
    for (const action of actions) channel.put(action);
    // A whole hour passes to prove that no refetch follows the expected ones.
    await jest.advanceTimersByTimeAsync(3_600_000);
    task.cancel();
    expect(requestTimes).toEqual(expected);
    jest.useRealTimers();
  },
);
