/*
 * Runs the prefetch hook for 20 games against a fake API adapter that counts total and
 * simultaneous requests.
 */
import {waitFor} from '@testing-library/react-native';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../tests/renderInApp';
import {usePrefetchStats} from './usePrefetchStats';

const GAMES = Array.from({length: 20}, (_, i) => `game${i}`);

function Prefetch() {
  usePrefetchStats('ann', GAMES);
  return null;
}

test('fetches the stats of only one game at a time', async () => {
  let [calls, inFlightCount, maxInFlight] = [0, 0, 0];
  zelvanApi.setAdapter(async config => {
    calls += 1;
    maxInFlight = Math.max(maxInFlight, ++inFlightCount);
    // Keeps the request open for a turn of the event loop, so that requests started together
    // overlap.
    await new Promise(setImmediate);
    inFlightCount -= 1;
    return {data: {id: config.url}, status: 200, statusText: '', headers: {}, config};
  });
  renderInApp(<Prefetch />);
  await waitFor(() => expect(calls).toBe(2 * GAMES.length));
  // Each game needs two requests, which run in parallel.
  expect(maxInFlight).toBe(2);
});
