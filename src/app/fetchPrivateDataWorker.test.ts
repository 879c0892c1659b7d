/*
 * Starts the test app against the sandbox server with faults on most of the private data requests,
 * then checks that the data still arrives in the store. The second half signs out and checks that
 * the user's flags and the server time offset are gone. The order matters, because the sign-out
 * checks mean something only after the data has loaded.
 */
import {logout} from '#/auth/tokens/actions';
import {roomIds} from '#sandbox/world/chatRooms';
import {HUBS} from '#sandbox/world/story';
import {startTestApp} from '../../tests/testApp';

test('loads the data of the user despite failed requests, and deletes it at sign-out', async () => {
  // The server returns its time in whole seconds. Stop the clock at a whole second, so that the
  // expected difference is exact.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Math.floor(Date.now() / 1000) * 1000);
  const {sandbox, store, waitForState} = await startTestApp({
    isSignedIn: true,
    prepare: ({world, control}) => {
      // With two failures, a single retry isn't enough. `loadWithRetries` waits up to 1 second
      // after the first failure and up to 2 seconds after the second.
      control.addFault({path: '/config/v1/games', status: 403, times: 2});
      control.addFault({path: '/monetization/v1/memberships', status: 403});
      control.addFault({path: '/flags/v1/eval', status: 403});
      control.addFault({path: '/time', status: 403});
      const roomReads = ['/hubs/v1/user', '/teams/v1/teams', '/championships/v1/membership'];
      for (const path of roomReads) control.addFault({path, status: 403, times: 2});
      // The server is 90 seconds ahead, so a cooldown that ends in 120 seconds by the device's
      // clock has 120 - 90 = 30 seconds left.
      world.clockOffsetMs = 90_000;
    },
  });
  await waitForState(({time}) => time.entity.serverTimeOffset);
  const {selectServerTimeDiff} = require('#/core/time/serverTime');
  const cooldownEnd = Math.floor(Date.now() / 1000) + 120;
  expect(selectServerTimeDiff(store.getState(), cooldownEnd)).toBe(30);

  await waitForState(({featureFlagsNext}) => featureFlagsNext.entities.MOBILE_HUBS);
  const asked = sandbox.control.requests.map(({path}) => path);
  // `indexOf` finds the first request for each path, so retries don't affect the comparison.
  expect(asked.indexOf('/users/v1/sessions/me')).toBeLessThan(asked.indexOf('/flags/v1/eval'));

  // No screen requests games or memberships again, so the sagas must do so.
  await waitForState(({games}) => Object.keys(games.entities).length);
  await waitForState(({memberships_next}) => Object.keys(memberships_next.entities).length);

  await waitForState(
    ({counters, teams, championshipMemberships}) =>
      counters[roomIds.hub(HUBS.evening.id)] &&
      Object.keys(teams).length &&
      championshipMemberships.currentUser,
  );

  store.dispatch(logout());
  await waitForState(({session}) => !session);
  const {entities, requests} = store.getState().featureFlagsNext;
  expect([entities, requests]).toEqual([{}, {}]);
  // Without the offset, the device's clock counts again, and the full 120 seconds are left.
  expect(selectServerTimeDiff(store.getState(), cooldownEnd)).toBe(120);
  clock.mockRestore();
});
