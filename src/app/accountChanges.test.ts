/*
 * Runs the account watcher with a REST client that always fails, and counts its requests on a fake
 * clock.
 */
import {runSaga, stdChannel} from 'redux-saga';
import {appStateActive} from '#/core/device/appState';
import zelvanApi from '#/core/rest/zelvanApi';
import {watchAccountChanges} from './accountChanges';

test('an account that is always refused is asked for ever less often', async () => {
  jest.useFakeTimers();
  let calls = 0;
  zelvanApi.setAdapter(async () => {
    calls += 1;
    throw new Error('refused');
  });
  const channel = stdChannel();
  runSaga({channel, getState: () => ({session: {guid: 'me'}})}, watchAccountChanges);
  channel.put(appStateActive());
  await jest.advanceTimersByTimeAsync(1000);
  expect(calls).toBe(2);
  await jest.advanceTimersByTimeAsync(3_600_000);
  // One retry per second would make 3600 calls in this hour, so the pauses must grow.
  expect(calls).toBeLessThan(20);
});
