/*
 * Renders the provider with a real store and spies on the messaging service, to check which calls
 * a start, repeated sign-ins and a sign-out lead to.
 */
import {act} from '@testing-library/react-native';
import {setAccount} from '#/auth/session/actions';
import {UNAUTH} from '#/core/store/session';
import {customerMessaging} from '#/platform/customerMessaging';
import {setCachedDeviceToken} from '#/push/pushService';
import {renderInApp} from '../../../tests/renderInApp';
import {BrazeProvider} from './BrazeProvider';

jest.mock('#/platform/pushNotifications', () => require('#/platform/pushNotifications.web'));

test('identifies the last signed-in player, and registers the stored push token', async () => {
  const identify = jest.spyOn(customerMessaging, 'identify');
  const registerForPushes = jest.spyOn(customerMessaging, 'registerForPushes');
  await setCachedDeviceToken('token');
  const {store} = renderInApp(<BrazeProvider>{null}</BrazeProvider>);
  // The stored token is read asynchronously, so the registration happens only after pending
  // promises have run.
  await act(async () => {});
  expect(identify).not.toHaveBeenCalled();
  expect(registerForPushes.mock.calls).toEqual([['token']]);

  // The second 'ann' leaves the selected ID unchanged, so the effect doesn't run again.
  for (const guid of ['ann', 'ann', 'bob']) act(() => store.dispatch(setAccount({guid})));
  act(() => store.dispatch({type: UNAUTH}));
  expect(identify.mock.calls).toEqual([['ann'], ['bob']]);
});
