/*
 * Plays a sign-in from button press to dispatched action while no in-app browser is available.
 * Both presses go out through `links.open`, and one redirect is then passed by hand to the
 * listener that was registered last with `links.onUrl`.
 */
import {act, fireEvent, screen, waitFor} from '@testing-library/react-native';
import {authBrowser} from '#/platform/authBrowser';
import {links} from '#/platform/links';
import {renderInApp} from '../../tests/renderInApp';
import {LoginScreen} from './LoginScreen';

// A fixed id makes the login `state` predictable, so the redirect below can carry the matching
// `state=a-page`.
jest.mock('#/platform/random', () => ({randomId: () => 'a-page'}));

test("signs in through the phone's browser if there is no in-app browser, even on a second try", async () => {
  Object.assign(globalThis, {
    __OAUTH_URL__: 'https://login.test',
    __OAUTH_IOS_CLIENT_ID__: 'app',
    __OAUTH_IOS_REDIRECT_URL__: 'zelvan://login',
  });
  jest.spyOn(authBrowser, 'isAvailable').mockResolvedValue(false);
  const open = jest.spyOn(links, 'open').mockResolvedValue();
  const onIncoming = jest.spyOn(links, 'onUrl');
  const {actions} = renderInApp(<LoginScreen />);

  for (const [i, name] of ['Sign up', 'Login'].entries()) {
    // Each button is disabled while the other one's page is opening, so the second press must wait
    // until the first attempt has settled.
    await waitFor(() => expect(screen.getByRole('button', {name})).toBeEnabled());
    fireEvent.press(screen.getByRole('button', {name}));
    await waitFor(() => expect(open).toHaveBeenCalledTimes(i + 1));
  }
  await act(async () => onIncoming.mock.lastCall?.[0]('zelvan://login?code=abc&state=a-page'));
  expect(actions).toContainEqual({
    type: 'AUTH_WITH_AUTH_CODE_REQUEST',
    payload: {client_id: 'app', client_secret: '', code: 'abc'},
  });
});
