/*
 * Mounts the root navigator on a real store with its sagas and checks which screen a link or a
 * tapped notification leads to. Items enter through mockSystem, which replaces the platform
 * modules for links and notifications, and the result is read from navigationRef. The tests vary
 * when an item arrives relative to initialization, sign-in and account loading, and also cover
 * remounting the root view and changing the player. Both mockSystem and navigationRef outlive a
 * test, so each one unmounts its view and closes its store at the end.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {act, render, waitFor} from '@testing-library/react-native';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {authSuccess, unauth} from '#/auth/tokens/actions';
import {setIsAppInitialized} from '#/core/device/init';
import {LocaleProvider} from '#/l10n/LocaleProvider';
import {DynamicLinksProvider, useInviteCode} from '#/navigation/links/DynamicLinksProvider';
import {navigate, navigationRef} from '#/navigation/navigationService';
import {navigationSaga} from '#/shell/notifications/navigationWorker';
import {watchNotifications} from '#/shell/notifications/watchNotifications';
import {ThemeProvider, theme} from '#/ui/theme/styled';
import {BaseNavigator} from './BaseNavigator';
import {type AppStore, createAppStore} from './createAppStore';
import type {RootState} from './rootReducer';

const SITE = 'https://zelvan.test';
const SHORT = 'https://go.test';
// Links under the first address lead to screens directly, while those under the second must first
// be resolved through fetch.
Object.assign(globalThis, {_ZELVAN_DOMAIN_: SITE, __DYNAMIC_LINK_DOMAIN__: SHORT});

/** Simulates the system, which keeps links and notifications until the app listens for them. */
const mockSystem = {
  waiting: {} as Record<string, unknown>,
  listeners: {} as Record<string, ((item: unknown) => void) | undefined>,
  opened: [] as string[],
  // An item goes either to the listener or into waiting, not both. One item is kept per kind, so a
  // second one that arrives before anybody listens replaces the first.
  deliver(kind: string, item: unknown) {
    if (this.listeners[kind]) this.listeners[kind](item);
    else this.waiting[kind] = item;
  },
  // There is one listener per kind, and the returned function removes whichever is registered at
  // that time. An old root view must therefore be unmounted before the next one is mounted, or it
  // would take away the new listener.
  listen(kind: string, listener: (item: never) => void) {
    this.listeners[kind] = listener as never;
    return () => delete this.listeners[kind];
  },
  // Hands an item out once. A root view that is mounted later finds nothing here and cannot open
  // the same link again.
  take(kind: string) {
    const item = this.waiting[kind];
    delete this.waiting[kind];
    return item;
  },
};
// Jest moves these calls above the imports and lets a factory use an outer variable if its name
// begins with "mock". The methods touch mockSystem when they are called, not when the factory
// runs, because it is not initialized yet at that point.
jest.mock('#/platform/links', () => ({
  links: {
    // A link that was waiting has to be fetched here, since onUrl reports just the later ones.
    getInitialUrl: async () => mockSystem.take('link') ?? null,
    setHasPendingLink() {},
    onUrl: (listener: never) => mockSystem.listen('link', listener),
    canOpen: async () => true,
    open: async (url: string) => mockSystem.opened.push(url),
  },
}));
jest.mock('#/platform/pushNotifications', () => ({
  pushNotifications: {
    onTapped(listener: (item: unknown) => void) {
      // Unlike links, a waiting notification is passed to the listener at once, before the
      // function that stops listening is returned.
      const stop = mockSystem.listen('notification', listener);
      const waiting = mockSystem.take('notification');
      if (waiting) listener(waiting);
      return stop;
    },
  },
}));
jest.mock('./screens', () => {
  const show = () => () => null;
  const SCREENS = {
    Championship: show,
    Hub: show,
    Team: show,
    AcceptInvite: show,
    VerifyEmail: show,
    Matchroom: show,
  };
  // The proxy answers to any tab name, so the tabs need not be listed.
  return {SCREENS, TAB_SCREENS: new Proxy({}, {get: () => show})};
});

/**
 * Makes the stored invite code visible to the tests as text.
 */
const Invite = () => <Text testID="invite">{useInviteCode().inviteCode}</Text>;

/**
 * Takes the store as an argument so that a test can mount a second root view on the state the
 * first one left behind.
 */
const mountRoot = (store: AppStore) =>
  render(
    <Provider store={store}>
      <LocaleProvider flushPendingWrites={async () => {}}>
        <ThemeProvider theme={theme}>
          <DynamicLinksProvider>
            <Invite />
            <BaseNavigator />
          </DynamicLinksProvider>
        </ThemeProvider>
      </LocaleProvider>
    </Provider>,
  );

/**
 * The sagas start before the view is mounted and belong to the store, so mounting another root
 * view with mountRoot does not start them twice.
 */
function startApp(state?: Partial<RootState>) {
  const {store} = createAppStore(state);
  store.runSaga(navigationSaga);
  store.runSaga(watchNotifications);
  return {store, view: mountRoot(store)};
}

const getCurrentRoute = () => navigationRef.current?.getCurrentRoute();

const signedIn = authSuccess({access_token: 'a'});
const createAccountAction = (guid: string) => ({
  type: 'FETCH_CURRENT_SESSION_SUCCESS',
  payload: {guid},
});

// Imitates a followed redirect: fetch reports the final address in url, so the short link ends at
// hub h1 and other addresses stay as they are.
beforeEach(() => {
  mockSystem.opened = [];
  globalThis.fetch = jest.fn(async url => ({
    url: url === `${SHORT}/1` ? `${SITE}/en/hub/h1` : url,
  })) as never;
});

describe.each([
  ['a link', 'link', `${SITE}/en/hub/h1`, 'Hub', {id: 'h1', origin: 'Deeplink'}],
  ['a short link', 'link', `${SHORT}/1`, 'Hub', {id: 'h1', origin: 'Deeplink'}],
  ['an invite', 'link', `${SITE}/en/inv/abc`, 'AcceptInvite', {inviteCode: 'abc'}],
  [
    'a notification',
    'notification',
    {payload: {category: 'user_team_invite', team_id: 't1'}},
    'Team',
    {id: 't1', origin: 'Push Notification'},
  ],
])('%s', (_, kind, item, route, params) => {
  // Combined with the four items above, these five orders give twenty tests. In each order the
  // screen may open after the last step and no sooner.
  test.each([
    [
      'opens if it starts the app while a player is signed in',
      ['arrive', 'signIn', 'initialize', 'load'],
    ],
    ['opens after the sign-in if it starts the app', ['arrive', 'initialize', 'signIn', 'load']],
    ['opens after the sign-in if it arrives earlier', ['initialize', 'arrive', 'signIn', 'load']],
    ['opens after the account has loaded', ['signIn', 'initialize', 'arrive', 'load']],
    ['opens while the app is running', ['signIn', 'initialize', 'load', 'arrive']],
  ])('%s', async (_, order) => {
    // Delivered before anything listens, so the item has to wait in mockSystem like one that
    // launches the app.
    if (order[0] === 'arrive') mockSystem.deliver(kind, item);
    const {store, view} = startApp();
    const steps: Record<string, () => unknown> = {
      // Does nothing if the item was already delivered above, which keeps it from arriving twice.
      arrive: () => order[0] !== 'arrive' && mockSystem.deliver(kind, item),
      signIn: () => store.dispatch(signedIn),
      load: () => store.dispatch(createAccountAction('a')),
      initialize: () => store.dispatch(setIsAppInitialized(true)),
    };
    for (const step of order) {
      // Checked before each step, so opening too early fails the test. With arrive, signIn,
      // initialize, load, the screen must still be closed when the account starts to load.
      expect(getCurrentRoute()?.name).not.toBe(route);
      await act(async () => void steps[step]?.());
    }

    await waitFor(() => expect(getCurrentRoute()).toMatchObject({name: route, params}));
    // Splitting at the route name gives two parts if the name occurs exactly once, which rules out
    // that the screen was opened twice.
    expect(JSON.stringify(navigationRef.getRootState()).split(`"name":"${route}"`)).toHaveLength(2);
    act(() => navigationRef.goBack());
    // Going back must reach the start screen, so the new screen lies on top of it instead of
    // replacing it.
    expect(getCurrentRoute()?.name).toBe('GameLibrary');
    expect(mockSystem.opened).toEqual([]);
    view.unmount();
    store.close();
  });
});

test('opens a slow short link below the screens that were opened in the meantime', async () => {
  let answer = () => {};
  // The promise runs its callback immediately, so answer already resolves the request by the time
  // the test calls it.
  const late = new Promise(resolve => (answer = () => resolve({url: `${SITE}/en/hub/h1`})));
  globalThis.fetch = jest.fn(async url => (url === `${SHORT}/1` ? late : {url})) as never;
  const {store, view} = startApp();
  for (const step of [setIsAppInitialized(true), signedIn, createAccountAction('a')])
    await act(async () => void store.dispatch(step as UnknownAction));
  // This screen is open when the link arrives but closed before the answer comes, so the place of
  // the hub cannot depend on it still being there.
  act(() => navigate('Championship', {id: 'c1'}));
  await act(async () => mockSystem.deliver('link', `${SHORT}/1`));
  act(() => navigationRef.goBack());
  act(() => navigate('Team', {id: 't1'}));
  // The hub now slides in under the team: the player keeps seeing Team, and going back reveals
  // Hub.
  await act(async () => answer());
  expect(getCurrentRoute()?.name).toBe('Team');
  await act(async () => navigationRef.goBack());
  expect(getCurrentRoute()?.name).toBe('Hub');
  view.unmount();
  store.close();
});

test('restores the screens in a new root view, and opens a link that arrived in between', async () => {
  const {store, view: firstView} = startApp();
  for (const step of [setIsAppInitialized(true), signedIn, createAccountAction('a')])
    await act(async () => void store.dispatch(step as UnknownAction));
  await act(async () => mockSystem.deliver('link', `${SITE}/en/siege/tournaments`));
  act(() => navigate('Team', {id: 't1'}));
  // Both happen in one synchronous step, so no asynchronous work can run between the arrival of
  // the link and the end of the first root view.
  act(() => {
    mockSystem.deliver('link', `${SITE}/en/hub/h1`);
    firstView.unmount();
  });
  const view = mountRoot(store);
  // Reads the stack from top to bottom by going back after each name. The late link lies above the
  // two restored screens.
  for (const name of ['Hub', 'Team', 'CurrentGame']) {
    await waitFor(() => expect(getCurrentRoute()?.name).toBe(name));
    act(() => navigationRef.goBack());
  }
  view.unmount();
  store.close();
});

test('keeps an invitation until the sign-in, and opens an external link in the browser once', async () => {
  mockSystem.deliver('link', `${SITE}/en/inv/abc`);
  const {store, view: firstView} = startApp();
  await act(async () => void store.dispatch(setIsAppInitialized(true)));
  await act(async () => mockSystem.deliver('link', 'zelvan://login?code=1'));
  // The path equals that of a hub link, but the host is a different one, so it must go to the
  // browser. The login link before it must not.
  await act(async () => mockSystem.deliver('link', 'https://elsewhere.test/en/hub/h1'));
  expect(mockSystem.opened).toEqual(['https://elsewhere.test/en/hub/h1']);
  // A phone can mount the root view again, for example after a change of the font size.
  firstView.unmount();
  // The starting link was already taken from mockSystem, so the code shown here must have outlived
  // the first root view.
  const view = mountRoot(store);
  expect(view.getByTestId('invite')).toHaveTextContent('abc');

  await act(async () => {
    store.dispatch(signedIn);
    store.dispatch(createAccountAction('a'));
  });
  expect(getCurrentRoute()).toMatchObject({name: 'AcceptInvite', params: {inviteCode: 'abc'}});
  // The code is cleared once its screen has opened, so it is not used again.
  expect(view.getByTestId('invite')).toBeEmptyElement();
  view.unmount();
  store.close();
});

test('ignores notifications about a check-in, and those of the previous player', async () => {
  // The state of the stored match decides, not the notification alone: the tap on live opens the
  // match room, while found is still checking in and unknown is not stored, so neither opens
  // anything.
  const matches = {
    entities: {live: {id: 'live', state: 'ONGOING'}, found: {id: 'found', state: 'CHECK_IN'}},
    requests: {},
  } as unknown as RootState['matches'];
  const {store, view} = startApp({matches});
  const tap = (payload: object) => act(async () => mockSystem.deliver('notification', {payload}));
  const dispatch = (action: UnknownAction) => act(async () => void store.dispatch(action));
  await dispatch(signedIn);
  await dispatch(setIsAppInitialized(true));
  await dispatch(createAccountAction('a'));

  // An action that fails must not prevent the next one from being handled.
  store.dispatch({type: 'OPEN_MESSAGES_SCREEN'});
  await tap({category: 'match_checkin', match_id: 'live'});
  expect(getCurrentRoute()).toMatchObject({name: 'Matchroom', params: {matchId: 'live'}});
  act(() => navigationRef.goBack());

  await tap({category: 'match_checkin', match_id: 'unknown'});
  await tap({category: 'match_checkin', match_id: 'found'});
  expect(getCurrentRoute()?.name).toBe('GameLibrary');

  await dispatch(unauth());
  await dispatch(signedIn);
  // The account has not loaded yet, so this notification has to wait. The sign-out that follows
  // must discard it, or the team would open for account b.
  await tap({category: 'user_team_invite', team_id: 't1'});
  await dispatch(unauth());
  await dispatch(signedIn);
  await dispatch(createAccountAction('b'));
  expect(getCurrentRoute()?.name).toBe('GameLibrary');
  view.unmount();
  store.close();
});
