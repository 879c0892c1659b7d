/*
 * Checks that partial seconds are dropped and parts of zero left out.
 */
import {splitTimeVerbose} from './splitTimeVerbose';

test.each([
  [125_000, '2 minutes 5 seconds'],
  [60_999, '1 minutes'],
  [45_000, '45 seconds'],
  [0, ''],
])('writes %d ms as "%s"', async (ms, words) => {
  expect(await splitTimeVerbose(ms)).toBe(words);
});
