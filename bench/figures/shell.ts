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
import type {SentActivity} from '#/shell/activity/types';
import createTabNavigator from '#/shell/tabs/NolvaTabNavigator';
import {TabIcon} from '#/shell/tabs/TabIcon';
import {getTabBarIcon, type TabName} from '#/shell/tabs/tabBarIcon';
import {ThemeProvider, theme} from '#/ui/theme/styled';
import {openRoute, see} from '../../e2e/player';
import {countDraws, inBrowser} from '../browser';
import {type Figures, ofAFrame, settle, time} from '../measure';

export const figures: Figures = {
  'Screens drawn again by a switch between five tabs': countTabRedraws,
  'Redraws of the tab bar while a match pushes 200 events in a second': countTabBarRedraws,
  'A page of 20 into a feed of 1,000 activities, sorted and put under days': growFeed,
  'Draws of the notifications screen for one that arrives': drawNotifications,
};

const container = createNavigationContainerRef<Record<string, undefined>>();
const insets = {top: 0, right: 0, bottom: 0, left: 0};

const makeStore = () =>
  configureStore({
    reducer: rootReducer,
    preloadedState: {session: {guid: 'me'}} as unknown as RootState,
    middleware: getDefault => getDefault({serializableCheck: false, immutableCheck: false}),
  });

/** Draws a navigator where it finds what it needs. */
async function draw(navigator: ReactElement, store = makeStore()) {
  const inContainer = createElement(
    SafeAreaInsetsContext.Provider,
    {value: insets},
    createElement(BaseNavigationContainer, {ref: container} as never, navigator),
  );
  const themed = createElement(ThemeProvider, {theme}, inContainer);
  const app = create(
    createElement(Provider, {store} as ProviderProps, createElement(MessageProvider, null, themed)),
  );
  await settle();
  return app;
}

async function countTabRedraws(): Promise<string> {
  const Tabs = createTabNavigator<Record<string, undefined>>();
  let redraws = 0;
  const Screen = () => {
    redraws += 1;
    return useIsFocused() ? 'seen' : null;
  };
  const screens = ['a', 'b', 'c', 'd', 'e'].map(name =>
    createElement(Tabs.Screen, {key: name, name, component: Screen}),
  );

  const app = await draw(createElement(Tabs.Navigator, null, screens));
  redraws = 0;
  container.navigate('d');
  await settle();
  app.unmount();
  return String(redraws);
}

/** The queue bar stands over the tabs and follows the match, as in the app. */
async function countTabBarRedraws(): Promise<string> {
  // Icons stay on their way: Node loads no pictures.
  Object.assign(globalThis, {window: {Image: class {}}});
  const store = makeStore();
  const push = ({dataActionType: type}: {dataActionType: string}, entity: object) =>
    store.dispatch({type, payload: {entity}, meta: {channel: 'private-user-me'}});
  const match = {id: 'match', state: 'ONGOING', playing: true};
  push(userMatchesUpdated, match);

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
  const app = await draw(createElement(QueuebarProvider, null, tabs), store);

  // Whatever is drawn anew gets new props.
  const drawn = () => app.root.findAllByType(TabIcon).map(icon => icon.props);
  const first = drawn();
  let last = first;
  let redraws = 0;
  for (let version = 1; version <= 200; version++) {
    const event = [userMatchesUpdated, userMatchCheckinUpdated, matchStateUpdated][version % 3];
    if (event) push(event, {...match, version});
    await new Promise(resolve => setTimeout(resolve, 5));
    const now = drawn();
    redraws += now.filter((props, i) => props !== last[i]).length;
    last = now;
  }
  app.unmount();
  return `${redraws} of ${first.length} icons`;
}

function growFeed(): string {
  const args = {recipient_id: 'me', recipient_type: 'user', limit: 20};
  const me = {id: 'me', type: 'user', name: 'me'};
  const makePage = (first: number, size: number) =>
    normalizeActivities(
      Array.from({length: size}, (_, i) => {
        const time = Date.now() - (first + i) * 60_000;
        const about = {recipient: me, reference: me, interactors: [me], created_at: time};
        return {id: String(first + i), type: 'follow', count: 1, status: 'read', ...about};
      }) as SentActivity[],
    );
  const request = getActivityList.request('page', args);
  const known = [request, getActivityList.success('page', makePage(0, 1000), args)];
  const feed = known.reduce(activities_next, undefined as never);
  const select = makeSelectActivitiesByRecipientId();
  const ms = time(run => {
    const page = getActivityList.success('page', makePage(1000 + run * 20, 20), args);
    const state = {activities_next: activities_next(feed, page)} as RootState;
    groupByDay(select(state, {recipientId: 'me_user'}), Date.now());
  });
  return ofAFrame(ms);
}

function drawNotifications(): Promise<string> {
  return inBrowser(async ({openAs, sandbox}) => {
    const page = await openAs();
    await openRoute(page, 'Notifications');
    await see(page, / ago$/);
    return countDraws(page, ['Notifications', 'ListContent'], () =>
      sandbox.world.activities.happen(),
    );
  });
}
