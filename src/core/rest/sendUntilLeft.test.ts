/*
 * Drives `sendUntilLeft` on a fake clock with scripted calls that may report upload progress or
 * get an answer. The cases share the key-value storage, so their order matters: the first needs it
 * without the flag that the second one stores.
 */
import type {CallOptions} from './client';
import {sendUntilLeft} from './sendUntilLeft';

jest.useFakeTimers();
const rest = (ms: number) => jest.advanceTimersByTimeAsync(ms);

/** Answers the calls whose place in the row is named; the others vanish, after leaving or before. */
function makeLine({leaving, answered = Infinity}: {leaving: boolean; answered?: number}) {
  const calls: CallOptions[] = [];
  const send = (options: CallOptions) => {
    calls.push(options);
    const isAnswered = calls.length === answered;
    // Progress fired inside `send` counts, because the attempt is made current before `send` runs.
    if (leaving || isAnswered) options.onUploadProgress?.({} as never);
    return isAnswered ? Promise.resolve('a token') : new Promise<string>(() => {});
  };
  return {calls, send};
}

test('a call is sent anew only while it has not left, on a phone that is known to tell', async () => {
  const early = makeLine({leaving: false});
  void sendUntilLeft(early.send);
  await rest(60_000);
  expect(early.calls).toHaveLength(1);

  expect(await sendUntilLeft(makeLine({leaving: true, answered: 1}).send)).toBe('a token');

  const slow = makeLine({leaving: true});
  void sendUntilLeft(slow.send);
  await rest(60_000);
  expect(slow.calls).toHaveLength(1);

  // The wait doubles from 8 to 16 s, so attempts start at 0, 8 and 24 s. Each resend aborts the
  // attempt before it.
  const lost = makeLine({leaving: false, answered: 3});
  const answer = sendUntilLeft(lost.send);
  await rest(24_000);
  expect(await answer).toBe('a token');
  expect(lost.calls.map(({signal}) => signal?.aborted)).toEqual([true, true, false]);
});
