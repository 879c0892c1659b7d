/*
 * Runs `resendUntilResponse` on fake timers, so the growing waits pass at once and durations are
 * exact. The table scripts a delay for each attempt, then checks when the result settles and how
 * many requests went out. The last test leaves the clock still, so that only events can cause a
 * resend.
 */
import {endSession} from '#/core/store/session';
import {appState} from '#/platform/appState';
import {connectivity} from '#/platform/connectivity';
import {resendUntilResponse} from './resendUntilResponse';

jest.useFakeTimers();

// Attempts start at 0, 5 and 15 s, so a first response at 16 s comes after three sends.
test.each([
  ['uses the slow response to the first attempt', [16_000, 16_000, 16_000], 16_000, 3],
  ['uses the next attempt when the first one hangs', [60_000, 1000], 6000, 2],
  ['stops after an error response', [-1000], 1000, 1],
  ['sends no further attempts after the user has signed out', [9000], 9000, 1],
])('%s', async (name, delays, expected, calls) => {
  const send = jest.fn(async () => {
    // Jest records a call before running it, so the first attempt reads index 0. A negative delay
    // means a rejection after that time.
    const delay = delays[send.mock.calls.length - 1] ?? 0;
    await new Promise(resolve => setTimeout(resolve, Math.abs(delay)));
    if (delay < 0) throw new Error('no');
  });
  const start = Date.now();
  const took = () => Date.now() - start;
  const answered = resendUntilResponse(send).then(took, took);
  // The first attempt is already sent by now. The timer at 5 s then finds a different session
  // number and stops.
  if (name.includes('signed out')) endSession();
  await jest.advanceTimersByTimeAsync(120_000);
  expect(await answered).toBe(expected);
  expect(send).toHaveBeenCalledTimes(calls);
});

test('resends the request when the network is back or the app returns to the foreground', async () => {
  let report = (_: boolean) => {};
  let leaveOrReturn = (_: string) => {};
  jest.spyOn(connectivity, 'onChange').mockImplementation(listener => {
    report = listener;
    return () => {};
  });
  jest.spyOn(appState, 'onChange').mockImplementation(listener => {
    leaveOrReturn = listener;
    return () => {};
  });
  const send = jest.fn(() => new Promise(() => {}));
  void resendUntilResponse(send);
  // The first report only sets the initial state, so it must not resend.
  report(true);
  expect(send).toHaveBeenCalledTimes(1);
  report(false);
  report(true);
  expect(send).toHaveBeenCalledTimes(2);
  leaveOrReturn('background');
  leaveOrReturn('active');
  expect(send).toHaveBeenCalledTimes(3);
});
