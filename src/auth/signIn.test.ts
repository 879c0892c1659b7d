import {logout} from '#/auth/tokens/actions';
import {startRoad} from '../../tests/road';

const storedLogin = () => localStorage.getItem('secure/refresh_token');

test('a stored login survives a server that is down, follows a rotation, and ends with the sign-out', async () => {
  const {sandbox, store, until} = await startRoad({
    isSignedIn: true,
    prepare: ({control}) => control.fail({path: '/auth/v1/oauth/token', status: 503}),
  });
  const first = storedLogin();

  await until(state => state.init.appInitialized);
  expect(store.getState().auth.isDelayed).toBe(true);
  expect(storedLogin()).toBe(first);

  await until(state => state.session?.nickname === 'demo');
  expect(storedLogin()).not.toBe(first);

  // The answer comes when nobody is signed in any more, and must not bring the record back.
  sandbox.control.fail({path: '/users/v1/sessions/me', delay: 200});
  const {fetchCurrentSessionRequest} = require('#/auth/session/actions');
  store.dispatch(fetchCurrentSessionRequest());
  store.dispatch(logout());
  await until(state => !state.tokens.access_token);
  await new Promise(resolve => setTimeout(resolve, 300));
  expect(store.getState().session).toBeNull();
  expect(storedLogin()).toBeNull();
});
