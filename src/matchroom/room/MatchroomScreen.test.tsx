/*
 * Runs the whole match room against a fake adapter, to check how it loads, retries and refreshes.
 * A test describes the backend by changing `responses`, then moves the fake clock with `pass` and
 * looks at the screen or at the number of requests. Both `responses` and `requestedServices` are
 * shared by the tests, so an entry stays until it is replaced.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {AxiosError, type InternalAxiosRequestConfig} from 'axios';
import {RefreshControl, View} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {realtimeResumed} from '#/core/device/resumeCount';
import zelvanApi from '#/core/rest/zelvanApi';
import {getMatch} from '#/matchmaking/data/match/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {Matchroom} from './MatchroomScreen';

const MINUTE_MS = 60_000;

/** The response of each service: a body, or the status code of an error. */
const responses: Record<string, unknown> = {tickets: {tickets: []}};
let requestedServices: string[] = [];
zelvanApi.setAdapter(async (config: InternalAxiosRequestConfig) => {
  // Takes the word before the version, so a base URL that ends in `/match/v2` gives `match`.
  const service = /\/(\w+)\/v\d/.exec(config.baseURL ?? '')?.[1] ?? '';
  requestedServices.push(service);
  // An entry can be a promise, which delays the response. It is read when the request arrives
  // here, so replacing it later doesn't affect a request that is already waiting.
  const data = await responses[service];
  const status = typeof data === 'number' ? data : 200;
  const response = {data, status, statusText: '', headers: {}, config};
  // Axios leaves it to the adapter to reject a response by its status, so an error code has to be
  // thrown here.
  if (status === 200) return response;
  throw new AxiosError('Refused', 'ERR_BAD_REQUEST', config, {}, response);
});

const pass = (ms = 100) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));

async function resumeConnection({store}: Room) {
  await act(async () => void store.dispatch(realtimeResumed()));
  await pass();
}

type Room = Awaited<ReturnType<typeof openMatchroom>>;

async function openMatchroom(state: string, {hasOlderRequest = false, outageSeconds = 0} = {}) {
  const team = {roster: [{id: 'you'}]};
  const match = {id: 'm', version: 1, state, teams: {faction1: team, faction2: team}};
  const session = {guid: 'me'} as RootState['session'];
  const {store, rerender} = renderInApp(<View />, {state: {session}});
  if (hasOlderRequest) {
    const old = {payload: {...match, version: 0, state: 'ONGOING'}};
    responses.match = new Promise(resolve => setTimeout(resolve, 50, old));
    store.dispatch(getMatch({matchId: 'm'}));
    // Let the older request reach the adapter before its entry is replaced below. Its response has
    // version 0 and arrives after 50 ms, when the room has already received version 1.
    await pass(1);
  }
  responses.match = outageSeconds ? 403 : {payload: match};
  rerender(<Matchroom route={{params: {matchId: 'm'}}} />);
  // Advance the clock in steps, because React renders only after each of them, and the next retry is
  // scheduled by a render.
  for (let second = 0; second < outageSeconds; second++) await pass(1000);
  responses.match = {payload: match};
  await pass();
  return {
    store,
    match,
    /** Returns a function that counts the requests to a service from now on. */
    count(service: string) {
      // The list is shared, so a new counter also restarts the ones that were created before it.
      requestedServices = [];
      return () => requestedServices.filter(name => name === service).length;
    },
  };
}

// Microtasks stay real, so code that queues them doesn't have to wait for the fake clock.
beforeEach(() => jest.useFakeTimers({doNotFake: ['queueMicrotask']}));
afterEach(() => jest.useRealTimers());

test('retries failed requests after a reconnect, unless the match no longer exists', async () => {
  const room = await openMatchroom('MANUAL_RESULT');
  responses.match = 403;
  await resumeConnection(room);
  // The match has to stay visible during these 4 seconds of failures. A retry must then pick up
  // the new state within the next 2 seconds.
  await pass(4000);
  expect(screen.getByText('Manual result')).toBeOnTheScreen();
  responses.match = {payload: {...room.match, version: 2, state: 'FINISHED'}};
  await pass(2000);
  expect(screen.getByText('Finished')).toBeOnTheScreen();

  const countMatch = room.count('match');
  responses.match = 404;
  await resumeConnection(room);
  await pass(MINUTE_MS);
  // The one request is caused by the reconnect itself. The 404 must prevent any retry in the
  // minute after it.
  expect(countMatch()).toBe(1);
});

test('refetches the match because events before the subscription were missed', async () => {
  await openMatchroom('MANUAL_RESULT', {hasOlderRequest: true});
  expect(screen.getByText('Manual result')).toBeOnTheScreen();
});

test('soon retries to load a match that was opened during an outage', async () => {
  await openMatchroom('MANUAL_RESULT', {outageSeconds: 60});
  // Even after a minute of failures, the delay between retries must not have grown beyond about 10
  // seconds.
  await pass(10_000);
  expect(screen.getByText('Manual result')).toBeOnTheScreen();
});

test('refetches missing stats when the player pulls to refresh', async () => {
  responses.stats = [];
  const {count} = await openMatchroom('FINISHED');
  fireEvent.press(screen.getByText('Scoreboard'));
  await pass();
  expect(screen.getByText('No results found')).toBeOnTheScreen();
  const countStats = count('stats');
  // Call the handler directly, because there is no native pull gesture in the test.
  act(() => screen.UNSAFE_getByType(RefreshControl).props.onRefresh());
  await pass();
  expect(countStats()).toBe(1);
});
