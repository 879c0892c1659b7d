/*
 * Takes one signed-in player through email verification, from the panel's button through the
 * captcha to the code screen, with the real store and navigator. The HTTP adapter and the captcha
 * page are faked: `solve` plays the page's part, the adapter records each captcha token, and the
 * shared `refusal` decides whether it then rejects the request. The rounds share one app, so each
 * must return to the panel before the next starts.
 */
import {BottomSheetModalProvider} from '@gorhom/bottom-sheet';
import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {AxiosError} from 'axios';
import {Provider} from 'react-redux';
import {setAccount} from '#/auth/session/actions';
import {authSuccess} from '#/auth/tokens/actions';
import {setIsAppInitialized} from '#/core/device/init';
import zelvanApi from '#/core/rest/zelvanApi';
import {LocaleProvider} from '#/l10n/LocaleProvider';
import {navigationRef} from '#/navigation/navigationService';
import {openMatchroom} from '#/navigation/openMatch';
import {HtmlPage} from '#/platform/HtmlPage';
import {ToastProvider} from '#/ui/feedback/ToastProvider';
import {ThemeProvider, theme} from '#/ui/theme/styled';
import {TurnstileProvider} from '#/verification/TurnstileProvider';
// Import the navigator here, because loading its modules would take up much of the test's timeout.
import './AppNavigator';
import {BaseNavigator} from './BaseNavigator';
import {createAppStore} from './createAppStore';

Object.assign(globalThis, {__TURNSTILE_SCRIPT_URL__: 'https://captcha.test/api.js'});

// The fake draws nothing but stays in the tree, so `solve` can find it by type and call its
// `onMessage` prop.
jest.mock('#/platform/HtmlPage', () => ({HtmlPage: () => null}));
jest.mock('./screens', () => {
  // Each entry of the screen map is a function that returns a component. The `require` runs only
  // when the navigator asks for that screen.
  const panel = () => require('#/verification/EmailVerificationPanel').EmailVerificationPanel;
  const SCREENS = {
    Matchroom: panel,
    Turnstile: () => require('#/verification/TurnstileScreen').Turnstile,
    VerifyEmail: () => () => null,
  };
  const blank = () => () => null;
  // Answers for whichever tab the navigator looks up, so the tabs needn't be listed here. Only the
  // first screen, `GameLibrary`, shows the panel.
  const TAB_SCREENS = new Proxy({}, {get: (_, root) => (root === 'GameLibrary' ? panel : blank)});
  return {SCREENS, TAB_SCREENS};
});

const getCurrentRouteName = () => navigationRef.getCurrentRoute()?.name;
const press = (name: string) => act(async () => void fireEvent.press(screen.getByText(name)));
const solve = (token: string) =>
  act(async () => screen.UNSAFE_getByType(HtmlPage).props.onMessage(token));

test('requires a new captcha for each email, and opens the code screen even after an error', async () => {
  const tokens: string[] = [];
  let refusal: object | undefined;
  zelvanApi.setAdapter(async config => {
    const response = {data: refusal, status: 200, statusText: '', headers: {}, config};
    // Record the token before a refusal is thrown, so that refused attempts also count as used
    // captchas.
    if (config.url === '/verify-email') tokens.push(JSON.parse(config.data).captcha_token);
    // An empty object is truthy, so the third case is refused too, but without an error code.
    if (refusal) throw new AxiosError('Refused', 'ERR', config, {}, {...response, status: 400});
    return response;
  });
  const {store} = createAppStore();
  store.dispatch(setAccount({guid: 'me'}));
  store.dispatch(authSuccess({access_token: 'a'}));
  store.dispatch(setIsAppInitialized(true));
  render(
    <Provider store={store}>
      <LocaleProvider flushPendingWrites={async () => {}}>
        <ThemeProvider theme={theme}>
          <ToastProvider>
            <TurnstileProvider>
              <BottomSheetModalProvider>
                <BaseNavigator />
              </BottomSheetModalProvider>
            </TurnstileProvider>
          </ToastProvider>
        </ThemeProvider>
      </LocaleProvider>
    </Provider>,
  );
  await screen.findByText('Verify email');
  await press('Verify email');
  await press('Close');
  // Closing the captcha unsolved leads back to the panel and sends no token.
  expect([getCurrentRouteName(), tokens]).toEqual(['GameLibrary', []]);

  const cases: [token: string, refusal?: object, toast?: RegExp][] = [
    ['first'],
    ['second', {errors: [{code: 'err_br0'}]}, /already been sent/],
    ['third', {}, /Something went wrong/i],
  ];
  for (const [token, answer, toast] of cases) {
    refusal = answer;
    await press('Verify email');
    await solve(token);
    if (toast) await screen.findByText(toast);
    expect(getCurrentRouteName()).toBe('VerifyEmail');
    await act(async () => navigationRef.goBack());
    expect(getCurrentRouteName()).toBe('GameLibrary');
  }

  // A solved captcha that is covered and then replaced must not answer the request for the new one.
  await press('Verify email');
  // `Matchroom` shows the same panel, so the button can be pressed again above the covered
  // captcha.
  await act(async () => openMatchroom('m'));
  await solve('solved while covered');
  await press('Verify email');
  expect(getCurrentRouteName()).toBe('Turnstile');
  // The token "solved while covered" is missing here, because no request was sent with it.
  expect(tokens).toEqual(['first', 'second', 'third']);
  screen.unmount();
  store.close();
});
