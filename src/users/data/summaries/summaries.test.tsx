/*
 * Checks the loading of summaries along the whole path, from the hook through the store to a
 * mocked API adapter, and the choice of badges. The clock is fake, so the tests can skip through
 * minutes of delay and count the requests sent by a given moment.
 */
import {act} from '@testing-library/react-native';
import {offlineAction, onlineAction} from '#/core/device/connectivity';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../../tests/renderInApp';
import {findLatestBadge, getBadgeTypeFromMembership} from './badges';
import {useGetChunkedUserSummaries} from './hooks';

function People({ids}: {ids: string[]}) {
  useGetChunkedUserSummaries(ids);
  return null;
}

const ids = (count: number) => Array.from({length: count}, (_, i) => `user-${i}`);
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

/** Returns the ID list of each request. The server doesn't know the first user of each list. */
function mockService(isUp: () => boolean): string[][] {
  const lists: string[][] = [];
  zelvanApi.setAdapter(async config => {
    const requestedIds: string[] = JSON.parse(config.data).ids;
    lists.push(requestedIds);
    // Later requests are answered sooner: the first after 199 ms, the tenth after 190 ms. The
    // store must therefore cope with responses that arrive out of order.
    await new Promise(resolve => setTimeout(resolve, 200 - lists.length));
    if (!isUp()) throw new Error('Down');
    const payload = Object.fromEntries(requestedIds.slice(1).map(id => [id, {id, nickname: id}]));
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  return lists;
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('fetches 1,000 summaries in ten requests, even if several views need them', async () => {
  const lists = mockService(() => true);
  const views = () => (
    <>
      <People ids={ids(1000)} />
      <People ids={ids(250).reverse()} />
    </>
  );
  const {store, rerender} = renderInApp(views(), {state: {internetConnection: true}});
  // Stops while some of the ten responses are in and others aren't. The next render passes new
  // arrays with equal IDs, which must not cause more requests.
  await pass(195);
  rerender(views());
  await pass(600_000);
  expect(lists.map(list => list.length)).toEqual(Array(10).fill(100));
  // The second view adds no request, because its 250 users are already pending when it looks for
  // missing ones.
  expect(lists.flat()).toEqual(ids(1000));
  expect(store.getState().userSummaries_next.entities['user-0']).toEqual({id: 'user-0'});
});

test('retries less and less often while the service fails, and at once after a reconnect', async () => {
  let isUp = false;
  const lists = mockService(() => isUp);
  const {store} = renderInApp(<People ids={ids(2)} />, {state: {internetConnection: true}});
  await pass(60_000);
  // Each attempt takes about 0.2 seconds, and the waits are 2, 4, 8, 16 and 32 seconds. Attempts
  // thus start at about 0, 2, 6, 15 and 31 seconds, and the sixth follows at 63.
  expect(lists).toHaveLength(5);
  await pass(120_000);
  // The seventh starts at about 127 seconds, and the eighth would not start before 255.
  expect(lists).toHaveLength(7);

  act(() => void store.dispatch(offlineAction()));
  // Going offline clears the timer, so these ten minutes add no attempt.
  await pass(600_000);
  isUp = true;
  act(() => void store.dispatch(onlineAction()));
  await pass(200);
  expect(lists).toHaveLength(8);
  expect(store.getState().userSummaries_next.entities['user-1']?.nickname).toBe('user-1');
});

test.each([
  [undefined, undefined],
  [['free'], undefined],
  [['free', 'unlimited'], 'premium'],
  [['free', 'plus'], 'game'],
])('the memberships %j give the badge %s', (memberships, badge) => {
  expect(getBadgeTypeFromMembership(memberships)).toBe(badge);
});

test('finds the newest badge with an image, or the first of two equally new badges', () => {
  // `first` and `second` mark the same instant, as 02:00 at an offset of +02:00 is midnight UTC.
  // `blank` is the newest but has no image.
  const badges = [
    {organizer_id: 'old', badge_url: 'a', created_at: '2024-01-01T00:00:00Z'},
    {organizer_id: 'first', badge_url: 'b', created_at: '2025-01-01T00:00:00Z'},
    {organizer_id: 'second', badge_url: 'c', created_at: '2025-01-01T02:00:00+02:00'},
    {organizer_id: 'blank', badge_url: '', created_at: '2026-01-01T00:00:00Z'},
  ];
  expect(findLatestBadge(badges)?.organizer_id).toBe('first');
});
