/*
 * Measures the app's shell: how often tabs, tab icons and notifications render, and how long a
 * growing activity list takes to process. The two tab measurements mount a navigator in Node with
 * `renderNavigator` and share one navigation container, so each unmounts its app before it
 * returns. The activity list is measured through its reducer and selector without rendering, and
 * the notifications screen runs in a browser.
 */
import {
  BaseNavigationContainer,
  createNavigationContainerRef,
  useIsFocused,
} from '@react-navigation/native';
import {configureStore} from '@reduxjs/toolkit';
import {createElement, type ReactElement} from 'react';
import {SafeAreaInsetsContext} from 'react-native-safe-area-context';
import {Provider, type ProviderProps} from 'react-redux';
import {create} from 'react-test-renderer';
import {type RootState, rootReducer} from '#/app/rootReducer';
import {MessageProvider} from '#/l10n/MessageProvider';
import {matchStateUpdated, userMatchCheckinUpdated} from '#/matchmaking/data/match/events';
import {userMatchesUpdated} from '#/matchmaking/data/userMatches/events';
import {QueuebarProvider} from '#/matchmaking/queueBar/QueuebarProvider';
import {activities_next} from '#/shell/activity/activitiesSlice';
import {groupByDay} from '#/shell/activity/groupByDay';
import {normalizeActivities} from '#/shell/activity/normalizeActivities';
import {getActivityList} from '#/shell/activity/requests';
import {makeSelectActivitiesByRecipientId} from '#/shell/activity/selectors';
import type {ActivityResponse} from '#/shell/activity/types';
import {getTabBarIcon, type TabName} from '#/shell/tabs/getTabBarIcon';
import createTabNavigator from '#/shell/tabs/NolvaTabNavigator';
import {TabIcon} from '#/shell/tabs/TabIcon';
import {ThemeProvider, theme} from '#/ui/theme/styled';
import {openRoute, see} from '../../e2e/pageActions';
import {countRenders, runInBrowser} from '../browser';
import {type Figures, formatFrameShare, measureMedianTime, waitUntilIdle} from '../measure';

export const figures: Figures = {
  'Renders of five screens when the selected tab changes': countTabRenders,
  'Renders of the tab icons while a match sends 200 events in a second': countTabBarRenders,
  'Adding 20 activities to a list of 1,000, sorted and grouped by day': measureFeedGrowth,
  'Renders of the notifications screen after a new notification': countNotificationRenders,
};

/**
 * Shared by all navigators in this file. It can navigate only while a container is mounted, so
 * call `renderNavigator` first.
 */
const container = createNavigationContainerRef<Record<string, undefined>>();
/**
 * Fixed insets replace the library's own provider, which would have to measure a device.
 */
const insets = {top: 0, right: 0, bottom: 0, left: 0};

const createStore = () =>
  configureStore({
    reducer: rootReducer,
    preloadedState: {session: {guid: 'me'}} as unknown as RootState,
    // Outside production, these checks walk through state and actions on every dispatch, which
    // would slow down the 200 events.
    middleware: getDefault => getDefault({serializableCheck: false, immutableCheck: false}),
  });

/** Renders a navigator with all providers that it needs. */
async function renderNavigator(navigator: ReactElement, store = createStore()) {
  // The tree is built from the inside out: the navigator is the innermost element, and the store's
  // provider the outermost.
  const inContainer = createElement(
    SafeAreaInsetsContext.Provider,
    {value: insets},
    createElement(BaseNavigationContainer, {ref: container} as never, navigator),
  );
  const themed = createElement(ThemeProvider, {theme}, inContainer);
  const app = create(
    createElement(Provider, {store} as ProviderProps, createElement(MessageProvider, null, themed)),
  );
  // Let effects and delayed updates of the first render finish, so that callers can start counting
  // from a settled tree.
  await waitUntilIdle();
  return app;
}

async function countTabRenders(): Promise<string> {
  const Tabs = createTabNavigator<Record<string, undefined>>();
  let renderCount = 0;
  const Screen = () => {
    // Counted in the component's body, so a render counts even if its output stays the same. All
    // five screens share the counter.
    renderCount += 1;
    // `useIsFocused` subscribes the screen to focus changes, so a screen that gains or loses focus
    // renders again.
    return useIsFocused() ? 'seen' : null;
  };
  const screens = ['a', 'b', 'c', 'd', 'e'].map(name =>
    createElement(Tabs.Screen, {key: name, name, component: Screen}),
  );

  const app = await renderNavigator(createElement(Tabs.Navigator, null, screens));
  // Drop the renders of the first mount. From here on, only the change from tab "a" to tab "d"
  // counts.
  renderCount = 0;
  container.navigate('d');
  await waitUntilIdle();
  app.unmount();
  return String(renderCount);
}

/**
 * Counts the renders of the tab icons. As in the app, the tabs are children of the queue bar's
 * provider, which follows the player's matches.
 */
async function countTabBarRenders(): Promise<string> {
  // Node can't load pictures. With this stub, the icons stay in their loading state.
  Object.assign(globalThis, {window: {Image: class {}}});
  // The events below must reach the store that the navigator renders from, so it is created here
  // and passed on.
  const store = createStore();
  // Imitates an event from the server: the action's type comes from the event's definition, and
  // the channel ends with the `guid` of the session in `createStore`.
  const dispatchEvent = ({dataActionType: type}: {dataActionType: string}, entity: object) =>
    store.dispatch({type, payload: {entity}, meta: {channel: 'private-user-me'}});
  const match = {id: 'match', state: 'ONGOING', playing: true};
  // The match is in the store before the first render, so its first appearance isn't counted.
  dispatchEvent(userMatchesUpdated, match);

  const names: TabName[] = ['HomeNavigator', 'ChatNavigator', 'FriendsNavigator', 'MenuNavigator'];
  const Tabs = createTabNavigator<Record<TabName, undefined>>();
  const screens = names.map(name =>
    createElement(Tabs.Screen, {
      key: name,
      name,
      component: () => null,
      options: {tabBarIcon: props => getTabBarIcon(name, props)},
    }),
  );
  const tabs = createElement(Tabs.Navigator, null, screens);
  const app = await renderNavigator(createElement(QueuebarProvider, null, tabs), store);

  // React creates new props for an icon whenever the tab bar renders the icon again.
  const getIconProps = () => app.root.findAllByType(TabIcon).map(icon => icon.props);
  // Keeps the number of icons for the result, and is the starting point of the comparisons.
  const first = getIconProps();
  let last = first;
  let renderCount = 0;
  for (let version = 1; version <= 200; version++) {
    // The three events take turns: version 1 picks the check-in, 2 the match state, 3 the user's
    // matches. The remainder is always a valid index, so the check below only satisfies the types.
    const event = [userMatchesUpdated, userMatchCheckinUpdated, matchStateUpdated][version % 3];
    if (event) dispatchEvent(event, {...match, version});
    // Give React time to render before the props are read. 200 pauses of 5 ms make up the second
    // in the title.
    await new Promise(resolve => setTimeout(resolve, 5));
    const now = getIconProps();
    // Compares props by identity and icons by position. Several renders of one icon within a pause
    // count as one, so the highest possible result is 200 times the number of icons.
    renderCount += now.filter((props, i) => props !== last[i]).length;
    last = now;
  }
  app.unmount();
  return `${renderCount} renders of ${first.length} icons`;
}

function measureFeedGrowth(): string {
  const args = {recipient_id: 'me', recipient_type: 'user', limit: 20};
  const me = {id: 'me', type: 'user', name: 'me'};
  const makePage = (first: number, size: number) =>
    normalizeActivities(
      Array.from({length: size}, (_, i) => {
        // Each activity is one minute older than the one before. The first 1,000 reach back 999
        // minutes, and added pages continue from there, so they are older than the whole list.
        const time = Date.now() - (first + i) * 60_000;
        const about = {recipient: me, reference: me, interactors: [me], created_at: time};
        return {id: String(first + i), type: 'follow', count: 1, status: 'read', ...about};
      }) as ActivityResponse[],
    );
  const request = getActivityList.request('page', args);
  const known = [request, getActivityList.success('page', makePage(0, 1000), args)];
  // Starting from `undefined` makes the reducer supply its own initial state. The request comes
  // before its success, as in a real load, and both carry the same id and arguments.
  const feed = known.reduce(activities_next, undefined as never);
  const select = makeSelectActivitiesByRecipientId();
  // Each run adds a page to the same `feed` and drops the result, so the list doesn't grow from
  // run to run. Run 2, for example, adds the ids 1040 to 1059. Building and normalizing the page
  // is part of the measured time.
  const ms = measureMedianTime(run => {
    const page = getActivityList.success('page', makePage(1000 + run * 20, 20), args);
    const state = {activities_next: activities_next(feed, page)} as RootState;
    groupByDay(select(state, {recipientId: 'me_user'}), Date.now());
  });
  return formatFrameShare(ms);
}

function countNotificationRenders(): Promise<string> {
  return runInBrowser(async ({openAppAs, sandbox}) => {
    const page = await openAppAs();
    await openRoute(page, 'Notifications');
    // An age such as "5 minutes ago" shows that the list has loaded, so the first load isn't
    // counted.
    await see(page, / ago$/);
    return countRenders(page, ['Notifications', 'ListContent'], () =>
      sandbox.world.activities.notify(),
    );
  });
}
