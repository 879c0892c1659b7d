/*
 * Runs `EventTracker` against a sandbox server and checks which requests and records arrive there,
 * and which session ends up in `localStorage`. The clock and intervals are fake while the requests
 * take real time, so tests move the clock with `advanceTime`, which then also waits for the
 * network. The sandbox, the clock and the storage are shared, and are reset before each test.
 * Calling `startTracker()` again within a test makes a new tracker that finds the same stored
 * session, like an app that restarts.
 */
import axios from 'axios';
import {publishConfiguration} from '#/core/config/configuration';
import {type Sandbox, startSandbox} from '#sandbox/sandbox';
import type {TrackedEvent} from '#sandbox/services/tracker';
import {pause} from '../../../tests/pause';
import {VoteEvent} from '../events/actions';
import {EventTracker, QUEUE_LIMIT} from './Analytics';
import {isSessionExpired, isSessionValid, storageKey} from './session';

const HOUR = 3_600_000;
/**
 * Noon in the local time zone, because `isSessionExpired` also finds midnight in local time. The
 * tests can therefore add an hour without reaching another day, and subtract twelve to get
 * midnight.
 */
const NOON = new Date(2025, 0, 1, 12).getTime();

let sandbox: Sandbox;

beforeAll(async () => {
  // Fake only the clock and intervals, which control sessions and batches. Requests need timeouts.
  jest.useFakeTimers({
    now: NOON,
    doNotFake: [
      ...(['setTimeout', 'clearTimeout', 'setImmediate', 'clearImmediate'] as const),
      ...(['nextTick', 'queueMicrotask', 'performance', 'hrtime'] as const),
    ],
  });
  sandbox = await startSandbox();
});
beforeEach(() => {
  jest.setSystemTime(NOON);
  // No test stops its tracker, so an interval left by the previous test could otherwise send
  // events into this one.
  jest.clearAllTimers();
  localStorage.clear();
  sandbox.control.records.clear();
  // Empties the array in place, so that the sandbox and the tests keep using the same one.
  sandbox.control.requests.length = 0;
  sandbox.control.clearFaults();
  // Use the IP address, because resolving "localhost" can take longer than a test waits.
  const url = sandbox.url.replace('localhost', '127.0.0.1');
  // Needed before each test, because one of them publishes an empty URL.
  publishConfiguration({APP_ANALYTICS_URI: `${url}/tracker`});
});
afterAll(() => sandbox.close());

const getReceivedEvents = () =>
  (sandbox.control.records.get('tracked-events') ?? []) as TrackedEvent[];
const getReceivedSessions = () =>
  getReceivedEvents().filter(({type}) => type.endsWith('.NewTrackingSession'));
const getReceivedVotes = () =>
  getReceivedEvents().filter(({type}) => type.endsWith('.VoteEventView'));
const getVotedFeatures = () => getReceivedVotes().map(({message}) => message.feature);
const countCalls = (path: string) =>
  sandbox.control.requests.filter(call => call.path === path).length;
const getStoredSession = () => JSON.parse(localStorage.getItem(storageKey) ?? 'null');

/** Advances the fake clock, then waits until the resulting requests are done. */
async function advanceTime(ms = 0): Promise<void> {
  // `setImmediate` is real. Waiting for it lets pending promise callbacks run first, so that
  // intervals they start are included when the clock moves.
  await new Promise(setImmediate);
  jest.advanceTimersByTime(ms);
  // Moving the fake clock doesn't speed up requests, so they get some real time to finish.
  await pause(40);
}

/**
 * The default value is evaluated at each call, so every call without an argument creates a new
 * tracker. When this returns, the request that announces the session has had time to finish.
 */
async function startTracker(tracker = new EventTracker()): Promise<EventTracker> {
  await tracker.init('android', {os: {family: 'android', version: '15'}});
  await advanceTime();
  return tracker;
}

const trackVotes = (tracker: EventTracker, ...features: (string | number)[]) => {
  for (const feature of features) {
    tracker.track(VoteEvent({zelvanApp: 'android', location: '', feature: String(feature)}));
  }
};
const makeNumberTexts = (count: number) => Array.from({length: count}, (_, n) => String(n));

test('sends events in batches of ten, after the event that starts the session', async () => {
  const tracker = new EventTracker();
  trackVotes(tracker, ...makeNumberTexts(25));
  await startTracker(tracker);
  expect(getReceivedEvents()).toMatchObject([
    {type: 'zelvan.tracking.v1.NewTrackingSession', user_id: 'anon'},
  ]);
  // Each tick of five seconds sends at most ten votes: 0 to 9, 10 to 19, then the remaining five.
  // The second 25 shows that another tick sends nothing twice.
  for (const count of [10, 20, 25, 25]) {
    await advanceTime(5000);
    expect(getVotedFeatures()).toEqual(makeNumberTexts(count));
  }
  // The interval must stop once the queue is empty.
  expect(jest.getTimerCount()).toBe(0);
  // 25 votes and the event that starts the session, each with its own ID.
  expect(new Set(getReceivedEvents().map(({event_id}) => event_id)).size).toBe(26);
  expect(new Set(getReceivedEvents().map(event => event.tracking_session_id))).toEqual(
    new Set([getStoredSession().id]),
  );
});

test('drops a failed batch and sends the next one', async () => {
  const tracker = await startTracker();
  trackVotes(tracker, ...makeNumberTexts(12));
  // The fault hits the batch with 0 to 9, which is not sent again. The second tick delivers the
  // other two votes.
  sandbox.control.addFault({path: '/tracker', status: 500});
  await advanceTime(5000);
  await advanceTime(5000);
  expect(getVotedFeatures()).toEqual(['10', '11']);
});

test('keeps events in the queue while the phone is offline', async () => {
  const tracker = await startTracker();
  tracker.setIsOnline(false);
  trackVotes(tracker, 'offline');
  await advanceTime(10_000);
  expect(getVotedFeatures()).toEqual([]);
  tracker.setIsOnline(true);
  await advanceTime(5000);
  expect(getVotedFeatures()).toEqual(['offline']);
});

test('sends one batch at a time to a slow service, and limits the queue', async () => {
  const tracker = await startTracker();
  sandbox.control.addFault({path: '/tracker', delay: 300});
  trackVotes(tracker, ...makeNumberTexts(QUEUE_LIMIT + 30));
  // This covers four ticks, but the delayed response takes 300 ms of real time, so the later ticks
  // find the first batch still under way. The two calls are the start of the session and that
  // batch.
  await advanceTime(20_000);
  expect(countCalls('/tracker/v3/events')).toBe(2);
  await pause(300);
  await advanceTime(5000);
  // A full queue drops its oldest events, here 0 to 29. The two batches that have arrived by now
  // contain 30 to 39 and 40 to 49.
  expect(getVotedFeatures()).toEqual(makeNumberTexts(50).slice(30));
});

test('keeps all events if the first start is offline', async () => {
  // A 503 means "try again later", so neither event may be lost. Once both faults are used up, the
  // start of the session must arrive before the vote.
  sandbox.control.addFault({path: '/tracker', status: 503, times: 2});
  const tracker = await startTracker();
  trackVotes(tracker, 'offline');
  await advanceTime(5000);
  expect(getReceivedEvents()).toEqual([]);
  await advanceTime(5000);
  await advanceTime(5000);
  expect(getReceivedEvents()).toMatchObject([
    {type: 'zelvan.tracking.v1.NewTrackingSession'},
    {message: {feature: 'offline'}},
  ]);
});

test.each([
  ['within five minutes', () => undefined, 60],
  ['as soon as the network is back', (tracker: EventTracker) => tracker.setIsOnline(true), 1],
])(
  'rarely contacts a host that is blocked for an hour, and then sends all events %s',
  async (_, resume, ticks) => {
    // Moves one tick at a time and lets promise callbacks run in between. If the clock jumped an
    // hour at once, all ticks would fire before the first failure could be handled.
    const passTicks = async (count: number) => {
      for (let tick = 0; tick < count; tick++) {
        jest.advanceTimersByTime(5000);
        await new Promise(setImmediate);
      }
    };
    const post = jest.spyOn(axios, 'post').mockRejectedValue(new Error('blocked'));
    const tracker = await startTracker();
    trackVotes(tracker, 'waiting');
    // 720 ticks of five seconds are one hour. Fewer than 25 attempts means that the tracker spaces
    // them out instead of trying at each tick.
    await passTicks(720);
    expect(post.mock.calls.length).toBeLessThan(25);
    post.mockRestore();
    // Reporting that the phone is online must end the wait at once, so a single tick is enough.
    // Without it, the tracker gets 60 ticks, which are five minutes.
    resume(tracker);
    await passTicks(ticks);
    await advanceTime();
    await advanceTime(5000);
    expect(getVotedFeatures()).toEqual(['waiting']);
  },
);

test.each([400, 500])(
  'sends events even if the service rejects the start of their session with %i',
  async status => {
    // Unlike a 503, these statuses are final: the start of the session is given up, and the second
    // tracker doesn't report it either. Votes must still get through.
    sandbox.control.addFault({path: '/tracker', status});
    trackVotes(await startTracker(), 'first');
    await advanceTime(5000);
    expect(getVotedFeatures()).toEqual(['first']);
    trackVotes(await startTracker(), 'second');
    await advanceTime(5000);
    expect(getVotedFeatures()).toEqual(['first', 'second']);
    expect(getReceivedSessions()).toEqual([]);
  },
);

test('reports a session at the next start if the service was unavailable', async () => {
  sandbox.control.addFault({path: '/tracker', status: 503});
  await startTracker();
  // The first start gets the 503, the second one reports the session, and the third one must not
  // repeat it. `toMatchObject` also compares the length of arrays, so a second report would fail
  // the test.
  await startTracker();
  await startTracker();
  expect(getReceivedSessions()).toMatchObject([{tracking_session_id: getStoredSession().id}]);
});

test('replaces an expired session only when the next event is tracked', async () => {
  await startTracker();
  const {id} = getStoredSession();
  // An hour exceeds the session's lifetime of half an hour. Starting the app alone must still not
  // create a session, so the count stays at one until a vote is tracked.
  jest.setSystemTime(NOON + HOUR);
  const tracker = await startTracker();
  expect(getReceivedSessions()).toHaveLength(1);
  trackVotes(tracker, 'next');
  await advanceTime();
  await advanceTime(5000);
  expect(getReceivedSessions()).toHaveLength(2);
  expect(getReceivedVotes()).toMatchObject([{tracking_session_id: getStoredSession().id}]);
  expect(getStoredSession().id).not.toBe(id);
});

test('identifies a player once per session, and starts an anonymous session at sign-out', async () => {
  const tracker = await startTracker();
  // The session is already anonymous, so a reset must not replace it.
  tracker.reset();
  await advanceTime();
  expect(getReceivedSessions()).toHaveLength(1);

  // Of the three calls below, the first one fails, the second one succeeds, and the third one
  // sends nothing because the session is now identified.
  sandbox.control.addFault({path: '/tracker/v1/identify', status: 500});
  for (let load = 0; load < 3; load++) {
    tracker.identify('me');
    await advanceTime();
  }
  expect(countCalls('/tracker/v1/identify')).toBe(2);
  expect(getStoredSession()).toMatchObject({userId: 'me', identified: true});

  const mine = getStoredSession().id;
  trackVotes(tracker, 'mine');
  // The vote is still in the queue at this point. It must keep the user and the session it was
  // tracked with, although it is sent after the sign-out.
  tracker.reset();
  trackVotes(tracker, 'nobody');
  await advanceTime();
  await advanceTime(5000);
  expect(getReceivedVotes()).toMatchObject([
    {user_id: 'me', tracking_session_id: mine},
    {user_id: 'anon', tracking_session_id: getStoredSession().id},
  ]);
  expect(getStoredSession()).toMatchObject({userId: 'anon', identified: false});
});

test('keeps the player of a session after a restart', async () => {
  const tracker = await startTracker();
  tracker.identify('me');
  await advanceTime();
  jest.setSystemTime(NOON + HOUR);
  // The old session has expired, so this vote starts a second one, which must still belong to
  // "me".
  trackVotes(tracker, 'next');
  await advanceTime();
  const mine = getStoredSession().id;
  expect(getReceivedSessions()).toHaveLength(2);

  // The new tracker is never told who the player is, so it can only take "me" from the stored
  // session.
  const restarted = await startTracker();
  trackVotes(restarted, 'restarted');
  restarted.reset();
  trackVotes(restarted, 'nobody');
  await advanceTime();
  await advanceTime(5000);
  // The first tracker still runs and can send its own vote, "next", which doesn't matter here.
  expect(getReceivedVotes().filter(({message}) => message.feature !== 'next')).toMatchObject([
    {user_id: 'me', tracking_session_id: mine},
    {user_id: 'anon', tracking_session_id: getStoredSession().id},
  ]);
  expect(getStoredSession().id).not.toBe(mine);
});

test('ignores the response to an identification after a sign-out', async () => {
  const tracker = await startTracker();
  sandbox.control.addFault({path: '/tracker/v1/identify', delay: 100});
  tracker.identify('me');
  await advanceTime();
  // Signs out while the response is still delayed. If the tracker applied that response when it
  // arrives, it would mark the new anonymous session as identified.
  tracker.reset();
  await advanceTime();
  await pause();
  expect(countCalls('/tracker/v1/identify')).toBe(1);
  expect(getStoredSession()).toMatchObject({userId: 'anon', identified: false});
});

test('does nothing if no URL is configured', async () => {
  publishConfiguration({APP_ANALYTICS_URI: ''});
  const tracker = new EventTracker();
  await expect(tracker.init('ios')).rejects.toThrow();
  // After the failed `init`, these calls must neither throw, send a request nor store a session.
  trackVotes(tracker, 'lost');
  tracker.identify('me');
  tracker.reset();
  await advanceTime(5000);
  expect(sandbox.control.requests).toEqual([]);
  expect(getStoredSession()).toBeNull();
});

// The limits are exact. A session that is 1,800,000 ms old continues, and one more millisecond
// ends it. A time in the future gives a negative age, which counts as recent. In the last row only
// 1 ms has passed, but the session was last active on the previous day.
test.each([
  ['half an hour ago', NOON, NOON - HOUR / 2, false],
  ['more than half an hour ago', NOON, NOON - HOUR / 2 - 1, true],
  ['in the future, because the clock was set back', NOON, NOON + HOUR, false],
  ['at midnight', NOON - 12 * HOUR, NOON - 12 * HOUR, false],
  ['just before midnight', NOON - 12 * HOUR, NOON - 12 * HOUR - 1, true],
])(
  'expires sessions after half an hour and at midnight (last active %s)',
  (_, now, lastActive, isOver) => {
    jest.setSystemTime(now);
    const session = {id: 'a', userId: 'anon', identified: false, lastActive};
    expect(isSessionValid(session)).toBe(true);
    expect(isSessionValid({...session, lastActive: String(lastActive)})).toBe(false);
    expect(isSessionExpired(session)).toBe(isOver);
  },
);
