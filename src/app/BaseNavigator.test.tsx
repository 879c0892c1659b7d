/*
 * Renders the whole navigator with a prepared store and empty screens, and checks what players see
 * from the splash screen to the open app. The app first waits for initialization, the version
 * document and the account, so most tests mock the document, call `openApp` and then `settle`
 * before they navigate. Navigation goes through the global `navigationRef`. The arrays `mockViews`
 * and `mockOffsets` keep growing, so tests empty them just before the part they check.
 */
import {NavigationIndependentTree} from '@react-navigation/native';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {Image} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {TAB_ITEM_HEIGHT} from '#/navigation/barHeights';
import {navigate, navigationRef} from '#/navigation/navigationService';
import {device} from '#/platform/device';
import {links} from '#/platform/links';
import {splashScreen} from '#/platform/splashScreen';
import {renderInApp} from '../../tests/renderInApp';
import {BaseNavigator} from './BaseNavigator';

/**
 * Jest moves `jest.mock` calls above the imports, and only lets their factories use outer
 * variables whose names start with "mock".
 */
const mockViews: unknown[] = [];
jest.mock('#/navigation/trackScreenView', () => ({
  trackScreenView: ({screenName, id, origin}: Record<string, string>) =>
    mockViews.push([screenName, id, origin].join()),
}));
/** The distances from the bottom at which the queue bar was rendered. */
const mockOffsets: number[] = [];
jest.mock('#/matchmaking/queueBar/useAnimatedLengthStyle', () => ({
  useAnimatedLengthStyle(property: string, value: number) {
    if (property === 'marginBottom') mockOffsets.push(value);
    return {};
  },
}));
// Each entry is a function that returns a component, as `getComponent` expects, hence the double
// arrows. "Hubs" throws while it renders. The proxy returns an empty screen for whichever tab is
// requested.
jest.mock('./screens', () => {
  const show = () => () => null;
  const fail = () => () => {
    throw new Error('broken');
  };
  return {
    SCREENS: {User: show, Matches: show, AcceptInvite: show, Hubs: fail},
    TAB_SCREENS: new Proxy({}, {get: () => show}),
  };
});

function mockVersionDocument(document: unknown, delay = 0) {
  globalThis.fetch = jest.fn(
    (_url: string, {signal}: RequestInit) =>
      new Promise((resolve, reject) => {
        // This timer is fake, so even a response without a delay only arrives after `settle`.
        setTimeout(() => resolve({ok: true, json: async () => document}), delay);
        // Rejects like the real `fetch` does, so that the app can give up on a slow request.
        signal?.addEventListener('abort', reject);
      }),
  ) as never;
}

/**
 * `renderInApp` already contains navigation, so the navigator needs an independent tree. A
 * `session` of null means that the account hasn't loaded yet.
 */
const openApp = (session: object | null = {guid: 'me'}, appInitialized = true) =>
  renderInApp(
    <NavigationIndependentTree>
      <BaseNavigator />
    </NavigationIndependentTree>,
    {
      state: {
        init: {appInitialized},
        internetConnection: true,
        tokens: {access_token: 'a'},
        session,
      } as unknown as Partial<RootState>,
    },
  );

/**
 * The async variant also runs promise callbacks between timers, which the chain from the response
 * to the rendered screen needs.
 */
const settle = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
  // Just below the minimum version 1.9.6 that the first test requires.
  jest.replaceProperty(device, 'appVersion', '1.9.5');
});

test('only offers an update if this version is no longer supported', async () => {
  mockVersionDocument({minimumVersion: '1.9.6', iosLink: 'itms-apps://apps', iosId: 'id1'});
  const open = jest.spyOn(links, 'open').mockResolvedValue();
  openApp();
  await settle();
  // "Update" is the only route, so there is no way around it into the app.
  expect(navigationRef.getRootState()?.routeNames).toEqual(['Update']);
  fireEvent.press(screen.getByRole('button', {name: 'Update now'}));
  expect(open).toHaveBeenCalledWith('itms-apps://apps/id1');
});

test.each([
  ['a timeout', undefined, 60_000],
  ['an empty document', null, 0],
  ['a document without a version', {}, 0],
  ['a version that is a number', {minimumVersion: 2}, 0],
])('starts the app if the version request returns %s', async (_, document, delay) => {
  mockVersionDocument(document, delay);
  openApp();
  // The response would take a minute. After 4 seconds the app still waits and has no navigator
  // yet, and after 6 seconds it must have started without an answer.
  await settle(delay ? 4000 : 0);
  if (delay) expect(navigationRef.current).toBeNull();
  await settle(delay ? 2000 : 0);
  expect(navigationRef.getCurrentRoute()?.name).toBe('GameLibrary');
});

test('returns to a screen that is already open, and tracks changes of the route', async () => {
  mockVersionDocument(null);
  openApp();
  await settle();
  // Drops the views that were tracked while the app started.
  mockViews.length = 0;
  const go = (...to: Parameters<typeof navigate>) => act(() => navigate(...to));
  const stack = () =>
    navigationRef
      .getRootState()
      ?.routes[0]?.state?.routes.map(({name, params}) =>
        [name, (params as {id?: string})?.id].filter(Boolean).join(' '),
      );
  go('User', {id: 'ann'});
  // Another ID opens a second "User" screen above the first one instead of changing it.
  go('User', {id: 'bob', origin: 'Deeplink'});
  go('Matches');
  expect(stack()).toEqual(['TabBar', 'User ann', 'User bob', 'Matches']);
  // Ann's screen is still open, so this closes Bob's and "Matches" above it rather than adding a
  // fourth screen.
  go('User', {id: 'ann'});
  expect(stack()).toEqual(['TabBar', 'User ann']);
  // Going from Ann to Bob adds no entry. The empty middle part belongs to "Matches", which has no
  // ID.
  expect(mockViews).toEqual([
    'User Profile,ann,Default Navigation',
    'User Matches,,Default Navigation',
    'User Profile,ann,Default Navigation',
  ]);
});

test('only allows swiping back from the edge of a screen', async () => {
  mockVersionDocument(null);
  openApp();
  await settle();
  act(() => navigate('User', {id: 'ann'}));
  act(() => navigate('Modal', {screen: 'AcceptInvite', params: {}}));
  // The first screen belongs to `renderInApp`.
  const [, ...screens] = screen.UNSAFE_getAllByType('RNSScreen' as never);
  // The set has one entry only if all screens agree, including those in the modal. The native
  // property takes the text "false", not a boolean.
  expect(new Set(screens.map(({props}) => props.fullScreenSwipeEnabled))).toEqual(
    new Set(['false']),
  );
});

test('keeps the queue bar in place when a modal closes', async () => {
  mockVersionDocument(null);
  openApp();
  await settle();
  act(() => navigate('Modal', {screen: 'AcceptInvite', params: {}}));
  await settle();
  expect(mockOffsets.at(-1)).toBe(0);
  // From here on, only the offsets rendered while the modal closes count. A single 0 among them
  // would mean that the bar jumps to the bottom edge for a moment.
  mockOffsets.length = 0;
  act(() => navigationRef.goBack());
  await settle();
  expect(new Set(mockOffsets)).toEqual(new Set([TAB_ITEM_HEIGHT]));
});

test('keeps the other screens working when one fails', async () => {
  // React logs errors that a boundary catches, which would clutter the output.
  jest.spyOn(console, 'error').mockImplementation(() => undefined);
  mockVersionDocument({});
  openApp();
  await settle();
  act(() => navigate('App', {screen: 'Hubs'}));
  await settle();
  expect(screen.getByText('Whoops!')).toBeVisible();
  // The broken screen can't render a back button, so this one comes from the error's footer.
  fireEvent.press(screen.getByRole('button', {name: 'Close'}));
  await settle();
  expect(screen.queryByText('Whoops!')).toBeNull();
  expect(screen.getByRole('tab', {name: 'Games'})).toBeVisible();
});

test('covers the app until the account has loaded, and offers a retry and a logout after a while', async () => {
  mockVersionDocument(null);
  const {store, actions} = openApp(null);
  const tab = () => screen.queryByRole('tab', {name: 'Games'});
  const button = (name: string) => screen.queryByRole('button', {name});
  const types = () => actions.map(({type}) => type);
  await settle();
  expect(tab()).toBeNull();
  expect(button('Retry')).toBeNull();

  // The time after which the cover replaces its progress indicator with the error.
  await settle(8000);
  fireEvent.press(screen.getByRole('button', {name: 'Retry'}));
  expect(types()).toContain('FETCH_CURRENT_SESSION_REQUEST');
  // The retry is still running, so the button must not start another one.
  expect(button('Retry')).toBeDisabled();
  fireEvent.press(screen.getByRole('button', {name: 'Logout'}));
  expect(types()).toContain('LOGOUT');

  const load = () =>
    act(() => void store.dispatch({type: 'FETCH_CURRENT_SESSION_SUCCESS', payload: {guid: 'me'}}));
  // Loading the account must remove the cover without any further wait, even though the error is
  // showing.
  load();
  expect(tab()).toBeVisible();
  expect(button('Logout')).toBeNull();

  // Refreshing the access token must not hide the tabs again.
  act(
    () => void store.dispatch({type: 'REFRESH_ACCESS_TOKEN_SUCCESS', payload: {access_token: 'b'}}),
  );
  expect(tab()).toBeVisible();
});

test('replaces the splash screen on Android, but not on iOS', () => {
  const hide = jest.spyOn(splashScreen, 'hide').mockReturnValue();
  // The platform is iOS until it is replaced below, and there the app renders no image of its own.
  openApp(null, false);
  expect(screen.UNSAFE_queryByType(Image)).toBeNull();
  jest.replaceProperty(device, 'platform', 'android');
  openApp(null, false);
  // The native splash screen must stay until the image that replaces it has loaded, or there would
  // be a gap between them.
  expect(hide).not.toHaveBeenCalled();
  fireEvent(screen.UNSAFE_getByType(Image), 'loadEnd');
  expect(hide).toHaveBeenCalled();
});
