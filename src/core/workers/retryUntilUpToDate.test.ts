/*
 * Runs the saga against a hand-made channel with fake timers, and counts how often it repeats a
 * request whose outcome is never good enough.
 */
import {runSaga, stdChannel} from 'redux-saga';
import {createRequest} from '#/core/requests/createRequest';
import {retryUntilUpToDate} from './retryUntilUpToDate';

const read = createRequest('badges', 'read', async () => 1);

test.each([
  ['fails', read.failure('read', 'down', undefined)],
  ['returns an outdated response', read.success('read', 1, undefined)],
])('a request that always %s is repeated with growing delays', async (_, outcome) => {
  jest.useFakeTimers();
  const channel = stdChannel();
  let calls = 0;
  // Takes the place of the store's dispatch. It ignores the thunk and delivers the same outcome 50
  // ms later, which triggers the next repeat.
  const answer = () => {
    calls += 1;
    setTimeout(() => channel.put(outcome), 50);
  };
  runSaga({channel, dispatch: answer, getState: () => ({})}, () =>
    retryUntilUpToDate(read, () => true),
  );
  answer();
  await jest.advanceTimersByTimeAsync(1000);
  expect(calls).toBe(2);
  await jest.advanceTimersByTimeAsync(3_600_000);
  expect(calls).toBeLessThan(20);
});
