/*
 * Tests the notifications screen against a fake service with a fake clock. `startService` replaces
 * the adapter of `zelvanApi` and records each call as "first", "lt", "gt" or "mark". `openScreen`
 * renders the screen with a given unread count and returns helpers that scroll, read the store or
 * dispatch a new count. The service must be started before the screen, because the first request
 * is sent on opening. The service's activities and the count in the store are independent, so a
 * test has to change both.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {InternalAxiosRequestConfig} from 'axios';
import type {RootState} from '#/app/rootReducer';
import {offlineAction, onlineAction} from '#/core/device/connectivity';
import {realtimeResumed} from '#/core/device/resumeCount';
import zelvanApi from '#/core/rest/zelvanApi';
import {appState} from '#/platform/appState';
import {renderInApp} from '../../../tests/renderInApp';
import {activityUnreadCountEvent} from './events';
import {Notifications} from './NotificationsScreen';
import {selectCurrentUserUnreadCount} from './selectors';
import type {ActivityResponse} from './types';

const HOUR = 3_600_000;
/**
 * Built from local date parts, so it is noon in every time zone and the day changes 12 hours
 * later.
 */
const NOON = new Date(2026, 0, 10, 12).getTime();
const me = {id: 'me', type: 'user', name: 'me'};

/** Fakes a service with `size` activities, one per hour. Calls listed in `failures` fail once. */
function startService(size: number, unread = 0) {
  // Newest first, because `addActivities` inserts at the front. `slice` in the adapter therefore
  // returns the newest matches.
  const feed: ActivityResponse[] = [];
  const service = {
    calls: [] as string[],
    /** Called after the activities were marked as read, but before the service responds. */
    duringMark: undefined as (() => Promise<void>) | undefined,
    failures: [] as string[],
    addActivities(count: number, status: ActivityResponse['status'] = 'unread') {
      for (let i = 0; i < count; i++) {
        const id = `a${feed.length + 1}`;
        // With a `size` of 45, a1 is 45 hours old and a45 is one hour old. The first activity
        // added later gets exactly `NOON`.
        const time = NOON - size * HOUR + feed.length * HOUR;
        feed.unshift({
          id,
          type: 'follow',
          recipient: me,
          reference: me,
          interactors: [{...me, id, name: id}],
          count: 1,
          status,
          created_at: time,
        });
      }
    },
  };
  // The read ones are added first, so the unread ones are the newest. For `startService(30, 3)`
  // these are a28 to a30.
  service.addActivities(size - unread, 'read');
  service.addActivities(unread);
  zelvanApi.setAdapter(async (config: InternalAxiosRequestConfig) => {
    const {offset = '', limit} = config.params;
    // An offset such as "[lt]123" asks for activities older than 123. Without an offset nothing
    // matches, and both `operator` and `time` are undefined.
    const [, operator, time] = /^\[(lt|gt)\](\d+)$/.exec(offset) ?? [];
    const call = config.method === 'patch' ? 'mark' : (operator ?? 'first');
    service.calls.push(call);
    const createResponse = (status: number, data: unknown) => ({
      status,
      data,
      config,
      headers: {},
      statusText: '',
    });
    // Only the first entry is compared, so failures must be listed in the order in which the calls
    // are expected. Each entry makes one call fail.
    if (service.failures[0] === call) {
      service.failures.shift();
      throw Object.assign(new Error('down'), {config, response: createResponse(400, {})});
    }
    if (call === 'mark') {
      const {duringMark} = service;
      // Cleared before it runs, because the callback can lead to another "mark" call, which would
      // otherwise run it again.
      service.duringMark = undefined;
      await duringMark?.();
    }
    const result = feed
      .filter(({created_at}) =>
        operator === 'lt'
          ? Number(created_at) < Number(time)
          : Number(created_at) > Number(time ?? 0),
      )
      .slice(0, limit);
    return createResponse(200, {result});
  });
  return service;
}

/**
 * Lets pending promises and the timers due within `ms` run inside `act`. With 0, requests can
 * finish, but delayed retries don't start.
 */
const settle = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

async function openScreen(getUnreadCount = 0) {
  const {store} = renderInApp(<Notifications />, {
    state: {
      session: {guid: 'me'},
      socialProfiles: {me_user: me},
      activityRecipients: {
        entities: {me_user: {count: getUnreadCount}},
      },
    } as unknown as Partial<RootState>,
  });
  await settle();
  return {
    store,
    unread: () => selectCurrentUserUnreadCount(store.getState()),
    // Counts the stored IDs, not the rendered rows. It is undefined until a response with
    // activities has arrived.
    getStoredCount: () =>
      store.getState().activities_next.indexes.byRecipient.index.me_user?.length,
    async scrollDown() {
      fireEvent(screen.getByTestId('feed'), 'scrollBeginDrag');
      await settle();
      fireEvent(screen.getByTestId('feed'), 'endReached');
      await settle();
    },
    // Changes only the count in the store, so a test can announce an activity before the service
    // returns it.
    async tell(count: number) {
      const type = activityUnreadCountEvent.dataActionType;
      act(() => void store.dispatch({type, payload: {entity: {...me, count}}}));
      await settle();
    },
  };
}

beforeEach(() => jest.useFakeTimers({now: NOON}));

test('loads older pages until one is not full, and retries a failed page at the next scroll', async () => {
  const service = startService(45);
  const {getStoredCount, scrollDown} = await openScreen();
  expect(getStoredCount()).toBe(20);
  service.failures = ['lt'];
  await scrollDown();
  expect(getStoredCount()).toBe(20);
  for (let i = 0; i < 4; i++) await scrollDown();
  expect(getStoredCount()).toBe(45);
  // The failed page appears once more as its retry. The pages hold 20, 20 and 5 activities, and
  // the short one ends the loading, so the remaining scrolls send nothing.
  expect(service.calls).toEqual(['first', 'lt', 'lt', 'lt']);
});

test('marks activities as read once, and loads all new ones when the unread count changes', async () => {
  const service = startService(30, 3);
  const {getStoredCount, scrollDown, tell, unread} = await openScreen(3);
  // `splice(0)` also empties the list, so the next check sees only later calls.
  expect(service.calls.splice(0)).toEqual(['first', 'mark']);
  expect(unread()).toBe(0);

  // When the first event arrives, the service doesn't return the new activity yet.
  await tell(1);
  service.addActivities(1);
  await tell(2);
  expect(service.calls.splice(0)).toEqual(['gt', 'gt', 'mark']);
  expect(screen.getByText('a31')).toBeTruthy();

  service.addActivities(45);
  await tell(45);
  // "gt" returns only the newest 20 of the 45 new activities, a76 to a57. The "lt" calls continue
  // down to a37 and then to a17, which overlaps the stored ones and closes the gap.
  expect(service.calls.splice(0)).toEqual(['gt', 'lt', 'lt', 'mark']);
  expect(getStoredCount()).toBe(20 + 1 + 45);
  await scrollDown();
  expect(getStoredCount()).toBe(30 + 1 + 45);
});

test('marks activities that arrive while others are being marked', async () => {
  const service = startService(2);
  const {tell, unread} = await openScreen();
  // Runs while the first "mark" request is open. The activity added here must stay unread after
  // that response, which is why a second "mark" follows.
  service.duringMark = async () => {
    service.addActivities(1);
    await tell(1);
    expect(unread()).toBe(1);
  };
  service.addActivities(1);
  await tell(1);
  expect(service.calls).toEqual(['first', 'gt', 'mark', 'gt', 'mark']);
  expect(unread()).toBe(0);
});

test('marks activities as read only after the app has returned from the background', async () => {
  const service = startService(2);
  const current = jest.spyOn(appState, 'current').mockReturnValue('background');
  const follow = jest.spyOn(appState, 'onChange');
  const {tell, unread} = await openScreen();
  service.addActivities(1);
  await tell(1);
  expect(unread()).toBe(1);
  current.mockReturnValue('active');
  act(() => {
    // Calls the listeners that were registered through the spy, because changing the mocked
    // `current` alone notifies nobody.
    for (const [listener] of follow.mock.calls) listener('active');
  });
  await settle();
  expect(unread()).toBe(0);
});

test('loads a new activity even if the list has as many outdated unread ones', async () => {
  const service = startService(2, 1);
  // The failed call leaves a2 unread in the list. The later count of 1 then equals the number of
  // unread ones in the list, although a3 is missing.
  service.failures = ['mark'];
  const {tell} = await openScreen(1);
  await tell(0);
  service.addActivities(1);
  await tell(1);
  expect(screen.getByText('a3')).toBeTruthy();
});

test('loads a new activity even if the cached list has as many unread ones', async () => {
  const service = startService(2, 1);
  const {store, tell} = await openScreen();
  screen.unmount();
  service.addActivities(1);
  await tell(1);
  // The new render starts with the cached list, where a2 is unread, and a count of 1. These equal
  // numbers must not prevent the refetch.
  renderInApp(<Notifications />, {state: store.getState()});
  await settle();
  expect(screen.getByText('a3')).toBeTruthy();
});

test('loads activities that were already read on another phone', async () => {
  const service = startService(2);
  const {store} = await openScreen();
  screen.unmount();
  // The unread count stays 0, so only opening the screen again can load this activity.
  service.addActivities(1, 'read');
  renderInApp(<Notifications />, {state: store.getState()});
  await settle();
  expect(screen.getByText('a3')).toBeTruthy();
});

test('updates times and days while the list is open', async () => {
  const service = startService(2);
  const {tell} = await openScreen();
  expect(screen.getByText('1 hour ago')).toBeTruthy();
  // It is now 1:00 on the next day. Setting the time doesn't run timers, so the clock has to
  // advance for the screen to update.
  jest.setSystemTime(NOON + 13 * HOUR);
  await settle(60_000);
  expect(screen.getByText('14 hours ago')).toBeTruthy();
  expect(screen.queryByText('Today')).toBeNull();

  // The server's clock is ahead of the phone's.
  jest.setSystemTime(NOON - HOUR);
  await settle(60_000);
  service.addActivities(1);
  await tell(1);
  // a3 was created at `NOON`, about an hour ahead of the phone's clock, but must not show a
  // negative age.
  expect(screen.getByText('0 seconds ago')).toBeTruthy();
});

test('retries with growing delays if activities could not be marked as read', async () => {
  const service = startService(2, 2);
  service.failures = ['mark', 'mark'];
  const {unread} = await openScreen(2);
  await settle(4900);
  expect(service.calls).toEqual(['first', 'mark']);
  // The checks are at 4.9, 13.9 and 15.9 seconds. One retry must fall between the first two, and
  // the other between the last two.
  await settle(9000);
  expect(service.calls).toEqual(['first', 'mark', 'mark']);
  await settle(2000);
  expect(service.calls).toEqual(['first', 'mark', 'mark', 'mark']);
  expect(unread()).toBe(0);
});

test('shows the empty state only after a successful response', async () => {
  const service = startService(0);
  service.failures = ['first'];
  // Not awaited yet, so the next check runs while the first request is still pending.
  const opened = openScreen();
  expect(screen.queryByText('You have no new notifications')).toBeNull();
  await opened;
  expect(screen.queryByText('You have no new notifications')).toBeNull();
  fireEvent.press(screen.getByRole('button', {name: 'Retry'}));
  await settle();
  expect(screen.getByText('You have no new notifications')).toBeTruthy();

  const {tell} = await opened;
  service.addActivities(1);
  await tell(1);
  expect(screen.getByText('a1')).toBeTruthy();
});

test('reloads after a reconnect if the first request failed', async () => {
  jest.spyOn(appState, 'current').mockReturnValue('active');
  const service = startService(1);
  service.failures = ['first'];
  const {store} = await openScreen();
  act(() => void store.dispatch(offlineAction()));
  expect(screen.getByRole('button', {name: 'Retry'})).toBeTruthy();
  act(() => void store.dispatch(onlineAction()));
  // No time passes here, so the reload must come from the reconnect and not from a delayed retry.
  await settle();
  expect(screen.getByText('a1')).toBeTruthy();
});

test('retries a failed background refetch without showing an error', async () => {
  const service = startService(3);
  const {store} = await openScreen();
  service.addActivities(1, 'read');
  service.failures = ['gt', 'gt'];
  act(() => void store.dispatch(realtimeResumed()));
  await settle();
  expect(service.calls).toEqual(['first', 'gt']);
  expect(screen.queryByRole('button', {name: 'Retry'})).toBeNull();
  // The second pause begins after the first retry has failed, and ends with the retry that
  // succeeds.
  for (const pause of [5000, 10_000]) await settle(pause);
  expect(service.calls).toEqual(['first', 'gt', 'gt', 'gt']);
  expect(screen.getByText('a4')).toBeTruthy();
});
