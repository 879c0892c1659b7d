/*
 * Runs the real worker with its own channel and state, fake timers and a mocked API adapter, so
 * that the tests can count account requests over simulated time.
 */
import {runSaga, stdChannel} from 'redux-saga';
import {appStateActive} from '#/core/device/appState';
import {pollTick} from '#/core/device/resumeCount';
import zelvanApi from '#/core/rest/zelvanApi';
import {endSession} from '#/core/store/session';
import {watchAccountChanges} from './watchAccountChanges';

const fetchAccount = jest.fn();
const dispatch = jest.fn();
let end: () => void;
afterEach(() => end());

function startWorker() {
  jest.useFakeTimers();
  fetchAccount.mockReset();
  dispatch.mockReset();
  zelvanApi.setAdapter(fetchAccount);
  const channel = stdChannel();
  const state = {session: {guid: 'me'}, pollTickCount: 0};
  const task = runSaga({channel, getState: () => state, dispatch}, watchAccountChanges);
  // Stops the worker after each test. Otherwise its polling would continue into the next one.
  end = () => task.cancel();
  const emitPollTicks = async (tickCount: number) => {
    // The count is raised before the action is sent, so the worker sees the new value. Each tick
    // takes 5 seconds, so 12 ticks simulate one minute.
    for (const last = state.pollTickCount + tickCount; state.pollTickCount < last; ) {
      state.pollTickCount += 1;
      channel.put(pollTick());
      await jest.advanceTimersByTimeAsync(5000);
    }
  };
  return {channel, emitPollTicks};
}

test('retries a rejected account request with growing delays', async () => {
  const {channel} = startWorker();
  fetchAccount.mockRejectedValue(new Error('refused'));
  channel.put(appStateActive());
  await jest.advanceTimersByTimeAsync(1000);
  expect(fetchAccount).toHaveBeenCalledTimes(2);
  await jest.advanceTimersByTimeAsync(3_600_000);
  expect(fetchAccount.mock.calls.length).toBeLessThan(20);
});

test('polls every 30 seconds while there are no realtime events, and less often after errors', async () => {
  const {emitPollTicks} = startWorker();
  fetchAccount.mockResolvedValue({status: 200, data: {payload: {guid: 'me'}}});
  await emitPollTicks(12);
  expect(fetchAccount).toHaveBeenCalledTimes(2);
  fetchAccount.mockRejectedValue(new Error('refused'));
  // 720 ticks are one hour, in which polling every 30 seconds would make 120 requests. The limit
  // of 22 includes the two requests from before.
  await emitPollTicks(720);
  expect(fetchAccount.mock.calls.length).toBeLessThan(22);
});

test('drops the response to a poll if the player has signed out meanwhile', async () => {
  const {emitPollTicks} = startWorker();
  fetchAccount.mockImplementation(async () => {
    // Signs out while the request is running, before its response is returned.
    endSession();
    return {status: 200, data: {payload: {guid: 'me'}}};
  });
  await emitPollTicks(6);
  expect(fetchAccount).toHaveBeenCalledTimes(1);
  expect(dispatch).not.toHaveBeenCalled();
});
