/*
 * Renders the whole menu with a made-up session and checks which rows are visible and what a press
 * does. Each test starts with open, which sets the build settings as globals before rendering.
 * Both ways to open a page are mocked, so the tests can tell the in-app browser from the external
 * one by the recorded calls.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {LocaleProvider} from '#/l10n/LocaleProvider';
import {inAppBrowser} from '#/platform/inAppBrowser';
import {links} from '#/platform/links';
import {renderInApp} from '../../../tests/renderInApp';
import {MenuScreen} from './MenuScreen';

jest.mock('#/platform/inAppBrowser', () => ({inAppBrowser: {open: jest.fn()}}));
const openAbove = jest.mocked(inAppBrowser.open);
const openOutside = jest.spyOn(links, 'open').mockResolvedValue();
jest.spyOn(links, 'canOpen').mockResolvedValue(true);

const SITE = 'https://zelvan.test';
const open = (session: object = {}, environment = 'prod') => {
  // There is no survey URL among these settings, so the first test expects no feedback link.
  Object.assign(globalThis, {
    __ZELVAN_ENV__: environment,
    _ZELVAN_DOMAIN_: SITE,
    __HELP_CENTRE_URL__: 'https://help.test',
  });
  const state = {session: {guid: 'me', nickname: 'Ann', ...session}};
  return renderInApp(
    <LocaleProvider flushPendingWrites={async () => undefined}>
      <MenuScreen />
    </LocaleProvider>,
    {state: state as unknown as Partial<RootState>},
  );
};
test('hides links without a configured URL', () => {
  open({zelvan_points: 1200, settings: {language: 'en'}});
  for (const text of ['Ann', '1,200', 'Matches', 'Language', 'English', 'Shop', 'Support']) {
    expect(screen.getByText(text)).toBeTruthy();
  }
  for (const text of ['Feedback', 'Developer Menu']) {
    expect(screen.queryByText(text)).toBeNull();
  }
});

// Each case meets just one of the two conditions: the tag in a production build, or another
// environment without the tag.
test.each([
  [{tags: ['MOBILE_TEAM']}, 'prod'],
  [{}, 'stage'],
])('shows the developer tools to a user with %j in a %s build', (session, environment) => {
  open(session, environment);
  expect(screen.getByText('Developer Menu')).toBeTruthy();
});

test('opens the shop in the app, or in the browser if that fails, and support in the browser', async () => {
  open();
  // The first press on the shop succeeds and the second one is rejected, which leads to the
  // fallback.
  openAbove.mockResolvedValueOnce().mockRejectedValueOnce(new Error('no browser'));
  const press = (name: string) => act(async () => void fireEvent.press(screen.getByText(name)));
  await press('Shop');
  expect(openAbove).toHaveBeenCalledWith(`${SITE}/en/shop`);
  expect(openOutside).not.toHaveBeenCalled();
  await press('Shop');
  await press('Support');
  // Joining the arguments of all calls checks their number and order too: first the shop after the
  // rejection, then support.
  expect(openOutside.mock.calls.flat()).toEqual([
    `${SITE}/en/shop`,
    'https://help.test/hc/en-us/requests/new',
  ]);
});

test('only dispatches the logout action', () => {
  const {actions} = open();
  fireEvent.press(screen.getByRole('button', {name: 'Logout'}));
  expect(actions).toEqual([{type: 'LOGOUT'}]);
});
