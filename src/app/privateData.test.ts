/*
 * Starts the app signed in against a sandbox server, waits until the clock offset and the flags
 * are in the state, and then checks that a logout clears both.
 */
import {logout} from '#/auth/tokens/actions';
import {startRoad} from '../../tests/road';

test('a sign-in loads the clock and the flags of the platform, and a sign-out forgets them', async () => {
  const {sandbox, store, until} = await startRoad({
    isSignedIn: true,
    prepare: ({world}) => {
      // The server's clock is 90 seconds ahead of the phone's, so a cooldown that ends in 120
      // seconds by the phone's clock has only 30 left.
      world.clockOffsetMs = 90_000;
    },
  });
  await until(({time}) => time.entity.serverTimeOffset);
  const {selectServerTimeDiff} = require('#/core/time/serverTime');
  const cooldownEnd = Math.floor(Date.now() / 1000) + 120;
  // The server answers whole seconds, so one may be lost on the way.
  expect([30, 31]).toContain(selectServerTimeDiff(store.getState(), cooldownEnd));

  await until(({featureFlagsNext}) => featureFlagsNext.entities.MOBILE_HUBS);
  const asked = sandbox.control.calls.map(({path}) => path);
  expect(asked.indexOf('/users/v1/sessions/me')).toBeLessThan(asked.indexOf('/flags/v1/eval'));

  store.dispatch(logout());
  await until(({session}) => !session);
  expect(store.getState().featureFlagsNext).toEqual({entities: {}, requests: {}});
  // Without the offset, almost all of the 120 seconds remain again.
  expect(selectServerTimeDiff(store.getState(), cooldownEnd)).toBeGreaterThan(100);
});
