import NetInfo from '@react-native-community/netinfo';
import {connectivity} from './connectivity';
import {connectivity as browserConnectivity} from './connectivity.web';

jest.mock('@react-native-community/netinfo', () => ({
  __esModule: true,
  default: {configure: jest.fn(), addEventListener: jest.fn()},
}));

const UNKNOWN = {type: 'unknown', isConnected: false};

test.each([
  ['detects its network', [UNKNOWN, {type: 'wifi', isConnected: true}], [true]],
  ['detects that it is offline', [UNKNOWN, {type: 'none', isConnected: false}], [false]],
  ['never detects its network', [UNKNOWN], [false]],
])('reports the state once if the phone %s', (_, states, reports) => {
  jest.useFakeTimers();
  const report = jest.fn();
  connectivity.onChange(report);
  const changeState = jest.mocked(NetInfo.addEventListener).mock.lastCall?.[0];
  for (const state of states) changeState?.(state as never);
  jest.runAllTimers();
  expect(report.mock.calls).toEqual(reports.map(isConnected => [isConnected]));
  jest.useRealTimers();
});

test.each([
  ['is connected if it reaches the local server', 'localhost', () => Promise.resolve(), true],
  [
    "isn't connected if it doesn't reach the local server",
    'localhost',
    () => Promise.reject(),
    false,
  ],
  [
    "isn't connected if it shows the app of another computer",
    'play.test',
    () => Promise.resolve(),
    false,
  ],
])('a browser without a network %s', async (_, hostname, fetch, expected) => {
  const {navigator, location} = globalThis;
  const originalFetch = globalThis.fetch;
  Object.assign(globalThis, {navigator: {onLine: false}, location: {hostname}, fetch});
  const isConnected = await new Promise(resolve => browserConnectivity.onChange(resolve));
  Object.assign(globalThis, {navigator, location, fetch: originalFetch});
  expect(isConnected).toBe(expected);
});
