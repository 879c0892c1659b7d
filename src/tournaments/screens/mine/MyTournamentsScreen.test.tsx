/*
 * Tests when the list of the user's tournaments refetches, by counting requests at a fake API
 * adapter while fake timers move the clock. `openList` renders the list, waits for the first
 * request and returns the helpers that the tests use to pass time and count further requests.
 */
import {act, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {createSingletonState} from '#/core/requests/createDomain';
import zelvanApi from '#/core/rest/zelvanApi';
import {championshipJoinedAction} from '#/tournaments/data/subscriptions/events';
import {renderInApp} from '../../../../tests/renderInApp';
import {MyTournaments} from './MyTournamentsScreen';

const MINUTE = 60_000;
/** How far the phone's clock is ahead of the server's. */
const CLOCK_DIFFERENCE = 30 * MINUTE;

const createMembership = (id: string, status: string, championshipStart = 0) => ({
  id,
  user: {id: 'me'},
  teamId: 'team',
  championshipStatus: 'inProgress',
  championship: {id, name: `Cup ${id}`, status, championshipStart},
});

/**
 * The array is copied anew for each response, so a test changes what the server returns by
 * mutating the array it passed in.
 */
async function openList(memberships: object[]) {
  let requestCount = 0;
  zelvanApi.setAdapter(async config => {
    requestCount++;
    const data = {payload: {items: [...memberships]}};
    return {data, status: 200, statusText: '', headers: {}, config};
  });
  // The negative offset puts the server's time 30 minutes behind `Date.now()`, so using the
  // phone's clock by mistake would make the start test fail.
  const time = createSingletonState({serverTimeOffset: -CLOCK_DIFFERENCE});
  const {store} = renderInApp(<MyTournaments />, {
    state: {session: {guid: 'me'}, time} as unknown as Partial<RootState>,
  });
  const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  await wait(100);
  // Reading the count also resets it, so each expectation covers only the requests since the
  // previous one.
  const countRequests = () => {
    const count = requestCount;
    requestCount = 0;
    return count;
  };
  expect(countRequests()).toBe(1);
  return {store, wait, countRequests};
}

jest.useFakeTimers();

test('shows a tournament that a teammate has joined, and sends one request for many events', async () => {
  const memberships: object[] = [];
  const {store, wait, countRequests} = await openList(memberships);
  memberships.push(createMembership('a', 'join'));
  // The events are 200 ms apart, less than the debounce time of 1000 ms, so only the pause after
  // the last one leads to a request.
  for (const id of ['a', 'b', 'c']) {
    const entity = {id, championship: {id}, roster: ['me']};
    act(() => void store.dispatch(championshipJoinedAction({entity})));
    await wait(200);
  }
  await wait(2000);
  expect(screen.getByText('Cup a')).toBeOnTheScreen();
  expect(countRequests()).toBe(1);
});

test('shows within a minute that a tournament has started', async () => {
  const start = Date.now() - CLOCK_DIFFERENCE + 59.7 * MINUTE;
  const memberships = [createMembership('a', 'join', start), createMembership('b', 'join', start)];
  const {wait, countRequests} = await openList(memberships);
  // The list is checked once a minute after mounting. The last check in this span, at 59 minutes,
  // is still 0.7 minutes before the start.
  await wait(59.5 * MINUTE);
  expect(countRequests()).toBe(0);
  memberships[0] = createMembership('a', 'started', start);
  await wait(MINUTE);
  expect(countRequests()).toBe(1);
  expect(screen.getByText(/^Started/)).toBeOnTheScreen();
  // The other tournament never starts, so the requests must stop.
  await wait(60 * MINUTE);
  // The checks fall about 0.3, 1.3 and 5.3 minutes after the start, which round down to the
  // refetch minutes 0, 1 and 5. The first was counted above, so two remain.
  expect(countRequests()).toBe(2);
});
