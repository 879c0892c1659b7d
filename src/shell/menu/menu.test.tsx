import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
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
  Object.assign(globalThis, {
    __ZELVAN_ENV__: environment,
    _ZELVAN_DOMAIN_: SITE,
    __HELP_CENTRE_URL__: 'https://help.test',
  });
  const state = {session: {guid: 'me', nickname: 'Ann', ...session}};
  return renderInApp(<MenuScreen />, {state: state as unknown as Partial<RootState>});
};
test('the menu offers no page that the build has no address for', () => {
  open({zelvan_points: 1200, settings: {language: 'en'}});
  for (const text of ['Ann', '1,200', 'Matches', 'Language', 'English', 'Shop', 'Support']) {
    expect(screen.getByText(text)).toBeTruthy();
  }
  for (const text of ['Feedback', 'Developer Menu']) {
    expect(screen.queryByText(text)).toBeNull();
  }
});

test.each([
  [{tags: ['MOBILE_TEAM']}, 'prod'],
  [{}, 'stage'],
])('developers with %j find their tools in a build for %s', (session, environment) => {
  open(session, environment);
  expect(screen.getByText('Developer Menu')).toBeTruthy();
});

test('the shop opens above the app, or outside where that fails; support opens outside', async () => {
  open();
  openAbove.mockResolvedValueOnce().mockRejectedValueOnce(new Error('no browser'));
  const press = (name: string) => act(async () => void fireEvent.press(screen.getByText(name)));
  await press('Shop');
  expect(openAbove).toHaveBeenCalledWith(`${SITE}/en/shop`);
  expect(openOutside).not.toHaveBeenCalled();
  await press('Shop');
  await press('Support');
  expect(openOutside.mock.calls.flat()).toEqual([
    `${SITE}/en/shop`,
    'https://help.test/hc/en-us/requests/new',
  ]);
});

test('signing out asks for it, and no more', () => {
  const {actions} = open();
  fireEvent.press(screen.getByRole('button', {name: 'Logout'}));
  expect(actions).toEqual([{type: 'LOGOUT'}]);
});
