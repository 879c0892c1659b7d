import {publishConfiguration} from '#/core/config/configuration';
import {type Sandbox, startSandbox} from '#sandbox/sandbox';
import type {TrackedEvent} from '#sandbox/services/tracker';
import {pause} from '../../../tests/pause';
import {VoteEvent} from '../events/actions';
import {EventTracker, QUEUE_LIMIT} from './Analytics';
import {isSessionExpired, isSessionValid, storageKey} from './session';

const HOUR = 3_600_000;
const NOON = new Date(2025, 0, 1, 12).getTime();

let sandbox: Sandbox;

beforeAll(async () => {
  // Sessions and batches go by a clock of ours, calls by the real one.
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
  jest.clearAllTimers();
  localStorage.clear();
  sandbox.control.records.clear();
  sandbox.control.calls.length = 0;
  sandbox.control.heal();
  // A name is looked up on another thread, which a busy machine lets wait for longer than a pause.
  const url = sandbox.url.replace('localhost', '127.0.0.1');
  publishConfiguration({APP_ANALYTICS_URI: `${url}/tracker`});
});
afterAll(() => sandbox.close());

const received = () => (sandbox.control.records.get('tracked-events') ?? []) as TrackedEvent[];
const sessions = () => received().filter(({type}) => type.endsWith('.NewTrackingSession'));
const votes = () => received().filter(({type}) => type.endsWith('.VoteEventView'));
const names = () => votes().map(({message}) => message.feature);
const calls = (path: string) => sandbox.control.calls.filter(call => call.path === path).length;
const stored = () => JSON.parse(localStorage.getItem(storageKey) ?? 'null');

/** Lets the time pass, and calls that it brings about come to their end. */
async function pass(ms = 0): Promise<void> {
  await new Promise(setImmediate);
  jest.advanceTimersByTime(ms);
  await pause(40);
}

async function start(tracker = new EventTracker()): Promise<EventTracker> {
  await tracker.init('android', {os: {family: 'android', version: '15'}});
  await pass();
  return tracker;
}

const vote = (tracker: EventTracker, ...features: (string | number)[]) => {
  for (const feature of features) {
    tracker.track(VoteEvent({zelvanApp: 'android', location: '', feature: String(feature)}));
  }
};
const upTo = (count: number) => Array.from({length: count}, (_, n) => String(n));

test('events follow the news of their session, in batches of ten', async () => {
  const tracker = new EventTracker();
  vote(tracker, ...upTo(25));
  await start(tracker);
  expect(received()).toMatchObject([
    {type: 'zelvan.tracking.v1.NewTrackingSession', user_id: 'anon'},
  ]);
  for (const count of [10, 20, 25, 25]) {
    await pass(5000);
    expect(names()).toEqual(upTo(count));
  }
  expect(jest.getTimerCount()).toBe(0);
  expect(new Set(received().map(({event_id}) => event_id)).size).toBe(26);
  expect(new Set(received().map(event => event.tracking_session_id))).toEqual(
    new Set([stored().id]),
  );
});

test('a batch that fails is lost, those after it leave', async () => {
  const tracker = await start();
  vote(tracker, ...upTo(12));
  sandbox.control.fail({path: '/tracker', status: 500});
  await pass(5000);
  await pass(5000);
  expect(names()).toEqual(['10', '11']);
});

test('events wait while the phone is offline', async () => {
  const tracker = await start();
  tracker.setIsOnline(false);
  vote(tracker, 'offline');
  await pass(10_000);
  expect(names()).toEqual([]);
  tracker.setIsOnline(true);
  await pass(5000);
  expect(names()).toEqual(['offline']);
});

test('a service that hangs gets one batch at a time, and the queue stays short', async () => {
  const tracker = await start();
  sandbox.control.fail({path: '/tracker', delay: 300});
  vote(tracker, ...upTo(QUEUE_LIMIT + 30));
  await pass(20_000);
  expect(calls('/tracker/v3/events')).toBe(2);
  await pause(300);
  await pass(5000);
  expect(names()).toEqual(upTo(50).slice(30));
});

test('a first start without a network loses nothing', async () => {
  sandbox.control.fail({path: '/tracker', status: 503, times: 2});
  const tracker = await start();
  vote(tracker, 'offline');
  await pass(5000);
  expect(received()).toEqual([]);
  await pass(5000);
  await pass(5000);
  expect(received()).toMatchObject([
    {type: 'zelvan.tracking.v1.NewTrackingSession'},
    {message: {feature: 'offline'}},
  ]);
});

test.each([400, 500])(
  'a service that answers the news of a session with %i still gets the events, also after a restart',
  async status => {
    sandbox.control.fail({path: '/tracker', status});
    vote(await start(), 'first');
    await pass(5000);
    expect(names()).toEqual(['first']);
    vote(await start(), 'second');
    await pass(5000);
    expect(names()).toEqual(['first', 'second']);
    expect(sessions()).toEqual([]);
  },
);

test('a session that nobody heard of is told of at the next start', async () => {
  sandbox.control.fail({path: '/tracker', status: 503});
  await start();
  await start();
  await start();
  expect(sessions()).toMatchObject([{tracking_session_id: stored().id}]);
});

test('a session that is over gives way before the next event, not earlier', async () => {
  await start();
  const {id} = stored();
  jest.setSystemTime(NOON + HOUR);
  const tracker = await start();
  expect(sessions()).toHaveLength(1);
  vote(tracker, 'next');
  await pass();
  await pass(5000);
  expect(sessions()).toHaveLength(2);
  expect(votes()).toMatchObject([{tracking_session_id: stored().id}]);
  expect(stored().id).not.toBe(id);
});

test('a player is made known once in a session, and forgotten at the sign-out', async () => {
  const tracker = await start();
  tracker.reset();
  await pass();
  expect(sessions()).toHaveLength(1);

  sandbox.control.fail({path: '/tracker/v1/identify', status: 500});
  for (let load = 0; load < 3; load++) {
    tracker.identify('me');
    await pass();
  }
  expect(calls('/tracker/v1/identify')).toBe(2);
  expect(stored()).toMatchObject({userId: 'me', identified: true});

  const mine = stored().id;
  vote(tracker, 'mine');
  tracker.reset();
  vote(tracker, 'nobody');
  await pass();
  await pass(5000);
  expect(votes()).toMatchObject([
    {user_id: 'me', tracking_session_id: mine},
    {user_id: 'anon', tracking_session_id: stored().id},
  ]);
  expect(stored()).toMatchObject({userId: 'anon', identified: false});
});

test('a session that began while somebody plays is still theirs after a restart', async () => {
  const tracker = await start();
  tracker.identify('me');
  await pass();
  jest.setSystemTime(NOON + HOUR);
  vote(tracker, 'next');
  await pass();
  const mine = stored().id;
  expect(sessions()).toHaveLength(2);

  const restarted = await start();
  vote(restarted, 'restarted');
  restarted.reset();
  vote(restarted, 'nobody');
  await pass();
  await pass(5000);
  expect(votes().filter(({message}) => message.feature !== 'next')).toMatchObject([
    {user_id: 'me', tracking_session_id: mine},
    {user_id: 'anon', tracking_session_id: stored().id},
  ]);
  expect(stored().id).not.toBe(mine);
});

test('an answer that comes after the sign-out leaves the new session alone', async () => {
  const tracker = await start();
  sandbox.control.fail({path: '/tracker/v1/identify', delay: 100});
  tracker.identify('me');
  await pass();
  tracker.reset();
  await pass();
  await pause();
  expect(calls('/tracker/v1/identify')).toBe(1);
  expect(stored()).toMatchObject({userId: 'anon', identified: false});
});

test('without an address nothing happens', async () => {
  publishConfiguration({APP_ANALYTICS_URI: ''});
  const tracker = new EventTracker();
  await expect(tracker.init('ios')).rejects.toThrow();
  vote(tracker, 'lost');
  tracker.identify('me');
  tracker.reset();
  await pass(5000);
  expect(sandbox.control.calls).toEqual([]);
  expect(stored()).toBeNull();
});

test.each([
  ['half an hour ago', NOON, NOON - HOUR / 2, false],
  ['a moment more than half an hour ago', NOON, NOON - HOUR / 2 - 1, true],
  ['in the future, by a clock that was put back', NOON, NOON + HOUR, false],
  ['at midnight', NOON - 12 * HOUR, NOON - 12 * HOUR, false],
  ['just before midnight', NOON - 12 * HOUR, NOON - 12 * HOUR - 1, true],
])('a session that was active %s', (_, now, lastActive, isOver) => {
  jest.setSystemTime(now);
  const session = {id: 'a', userId: 'anon', identified: false, lastActive};
  expect(isSessionValid(session)).toBe(true);
  expect(isSessionValid({...session, lastActive: String(lastActive)})).toBe(false);
  expect(isSessionExpired(session)).toBe(isOver);
});
