// Prints how paths that players feel compare within one run; judges nothing. For another figure
// add an entry to FIGURES: its title, and a function that resolves with what to print.
import './browserTwins';
import '../tests/setupNode';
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
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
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
import {listItemRule} from '#/ui/richtext/appRules';
import {makeRelativeRuleOrder} from '#/ui/richtext/baseRules';
import {makeSimplifiedEmojiRule} from '#/ui/richtext/emojiRules';
import {anywhere, makeParser} from '#/ui/richtext/engine';
import {makeLinkAndUrlRule, makeTextRules} from '#/ui/richtext/textRules';
import {ThemeProvider, theme} from '#/ui/theme/styled';
import {measureScrolling} from './benchScrolling';
import {imports, loadedAtStart} from './importGraph.mjs';

/** In ms, at 60 a second. */
const FRAME = 1000 / 60;

/**
 * A figure that only computes can return its text directly, as `main` awaits either form.
 */
type Figure = () => string | Promise<string>;

/**
 * Printed in this order. The arrow functions put off the work until `main` calls them, which also
 * matters for `MESSAGE`: it is declared further down and can't be read yet while this table is
 * built. A `versionOf` of `() => 0` repeats the version that the store already holds, while `run
 * => run` changes it from one run to the next.
 */
const FIGURES: Record<string, Figure> = {
  'Modules of the app that its start brings in, of all': () =>
    `${loadedAtStart().length} of ${imports.size}`,
  'A request into 10,000 entities against 10, its answer known': () => compareSizes(() => 0),
  'The same, its answer new': () => compareSizes(run => run),
  'Redraws of 100 views, each on a record of its own, for one pushed event': countRedraws,
  'Screens drawn again by a switch between five tabs': countTabRedraws,
  'Redraws of the tab bar while a match pushes 200 events in a second': countTabBarRedraws,
  'A page of 20 into a feed of 1,000 activities, sorted and put under days': growFeed,
  'A message with ten emoji, three mentions and two links, parsed': () =>
    parseMessage(MESSAGE, 1000),
  'A hostile one of 50,000 lists within lists, parsed': () => parseMessage('* '.repeat(50_000), 20),
  'Long tasks of a browser that scrolls through 1,000 rich texts': measureScrolling,
};

interface Match {
  id: string;
  version: number;
}

/**
 * Pads the number to twelve digits, so 7 ends in `000000000007` and all IDs have the same length
 * as long as the number fits.
 */
const matchId = (n: number) => `1-00000000-0000-4000-8000-${String(n).padStart(12, '0')}`;

/** Waits until what was begun has ended, answers and animations included. */
const settle = () => new Promise(resolve => setTimeout(resolve, 500));

/** The middle one of many runs, in ms. */
function time(run: (n: number) => void, runs = 300): number {
  // `run` gets the index of its run, so that it can use different data each time.
  const times = Array.from({length: runs}, (_, n) => {
    const start = performance.now();
    run(n);
    return performance.now() - start;
  });
  // The middle value keeps a few slow runs, such as those with a garbage collection, from shifting
  // the figure. The comparator is needed because `sort` compares numbers as text by default. Of
  // 300 sorted times this takes index 150.
  return times.sort((a, b) => a - b)[Math.floor(runs / 2)] ?? 0;
}

/**
 * Answers without a network, always with version 0. A later event with version 1 is therefore a
 * real change.
 */
const getMatch = createRequest('matches', 'getMatch', async ({id}: {id: string}) => ({
  id,
  version: 0,
}));

const makeStore = (ids: readonly string[]) => {
  const entities = Object.fromEntries(ids.map(id => [id, {id, version: 0}]));
  const matches = createDomain('matches', {...emptyEntities<Match>(), entities})
    .addRequest(getMatch)
    .addSocket<Match>('matches/updated/data', (state, {payload}) => {
      // Replaces one record and leaves the others alone, so only views of this ID have a reason to
      // redraw.
      state.entities[payload.id] = payload;
    });
  return configureStore({
    reducer: {matches},
    // Both checks walk through the state or the action during development. With 10,000 entities
    // their cost would drown that of the reducer.
    middleware: getDefault => getDefault({serializableCheck: false, immutableCheck: false}),
  });
};

/** Dispatches the three actions of a request, again and again, into a big and a small slice. */
function compareSizes(versionOf: (run: number) => number): string {
  const args = {id: matchId(1)};
  // The request ID and the error are made once, outside the timed part, so that only the
  // dispatches count.
  const {requestId} = getMatch.getRequestIdAndPagination(args);
  const error = new Error('down');
  const measure = (size: number) => {
    // The size only changes how many other records surround the requested one, as `matchId(1)`
    // exists in both stores.
    const {dispatch} = makeStore(Array.from({length: size}, (_, n) => matchId(n)));
    return time(run => {
      dispatch(getMatch.request(requestId, args));
      dispatch(getMatch.success(requestId, {...args, version: versionOf(run)}, args));
      dispatch(getMatch.failure(requestId, error, args));
    });
  };
  // A warm-up whose result is dropped. Otherwise the small store, measured first, would also pay
  // for the engine's compilation and make the ratio look better than it is.
  measure(10);
  const [small, big] = [measure(10), measure(10_000)];
  // A ratio near 1 means that the cost doesn't grow with the number of entities. Medians of 0.02
  // and 0.05 ms would print as 2.5 × and 0.05 ms.
  return `${(big / small).toFixed(1)} ×  (${big.toFixed(2)} ms)`;
}

async function countRedraws(): Promise<string> {
  const ids = Array.from({length: 100}, (_, n) => matchId(n));
  // The store starts empty, so the views have to get their records through the request hook.
  const store = makeStore([]);
  const useMatch = createUseRequestHook(getMatch, createSelectEntityByRequest<Match>());
  let redraws = 0;
  const View = ({id}: {id: string}) => {
    // Counts in the body of the component, so a render counts even if its output stays the same.
    redraws += 1;
    return useMatch({id}).data?.version;
  };
  const views = ids.map(id => createElement(View, {id, key: id}));

  const app = create(createElement(Provider, {store} as ProviderProps, views));
  await settle();
  // Forgets the first renders and those caused by the answers. What follows is due to the event
  // alone, which changes one of the 100 records, so 1 is the least that shows the new version.
  redraws = 0;
  store.dispatch({type: 'matches/updated/data', payload: {id: ids[7], version: 1}});
  await settle();
  app.unmount();
  return String(redraws);
}

const container = createNavigationContainerRef<Record<string, undefined>>();
const insets = {top: 0, right: 0, bottom: 0, left: 0};

/** Puts a navigator where it finds what it needs. */
const inContainer = (navigator: ReactElement) =>
  createElement(
    SafeAreaInsetsContext.Provider,
    {value: insets},
    createElement(BaseNavigationContainer, {ref: container} as never, navigator),
  );

async function countTabRedraws(): Promise<string> {
  const Tabs = createTabNavigator<Record<string, undefined>>();
  let redraws = 0;
  const Screen = () => {
    redraws += 1;
    // Ties the screen to its focus, which a switch changes for the tab that is left and the one
    // that is entered. Other screens add to the count only if they are drawn without such a
    // change.
    return useIsFocused() ? 'seen' : null;
  };
  const screens = ['a', 'b', 'c', 'd', 'e'].map(name =>
    createElement(Tabs.Screen, {key: name, name, component: Screen}),
  );

  const app = create(inContainer(createElement(Tabs.Navigator, null, screens)));
  await settle();
  redraws = 0;
  // The first tab, `a`, is open until now. The shared counter was reset after it had settled, so
  // mounting the navigator isn't included.
  container.navigate('d');
  await settle();
  app.unmount();
  return String(redraws);
}

/** The queue bar stands over the tabs and follows the match, as in the app. */
async function countTabBarRedraws(): Promise<string> {
  // Icons stay on their way: Node loads no pictures.
  Object.assign(globalThis, {window: {Image: class {}}});
  // Uses the app's whole reducer, because the queue bar and the providers read from its state.
  // Only the session is preset, with the same user ID as in the channel that `push` names.
  const store = configureStore({
    reducer: rootReducer,
    preloadedState: {session: {guid: 'me'}} as unknown as RootState,
    middleware: getDefault => getDefault({serializableCheck: false, immutableCheck: false}),
  });
  // Dispatches what a pushed event would, without a socket: the event's data action type, with the
  // entity as its payload.
  const push = ({dataActionType: type}: {dataActionType: string}, entity: object) =>
    store.dispatch({type, payload: {entity}, meta: {channel: 'private-user-me'}});
  const match = {id: matchId(1), state: 'ONGOING', playing: true};
  // Comes before the first render, so the queue bar already has a match when counting starts.
  push(userMatchesUpdated, match);

  const names: TabName[] = ['HomeNavigator', 'ChatNavigator', 'FriendsNavigator', 'MenuNavigator'];
  const Tabs = createTabNavigator<Record<TabName, undefined>>();
  const screens = names.map(name =>
    createElement(Tabs.Screen, {
      key: name,
      name,
      // The screens draw nothing, which leaves the tab bar as the part to observe.
      component: () => null,
      options: {tabBarIcon: props => getTabBarIcon(name, props)},
    }),
  );
  const tabs = createElement(QueuebarProvider, null, createElement(Tabs.Navigator, null, screens));
  const themed = createElement(ThemeProvider, {theme}, inContainer(tabs));
  const app = create(
    createElement(Provider, {store} as ProviderProps, createElement(MessageProvider, null, themed)),
  );
  await settle();

  // Whatever is drawn anew gets new props.
  const drawn = () => app.root.findAllByType(TabIcon).map(icon => icon.props);
  // React keeps the props object of an element that it doesn't draw anew, so comparing by identity
  // reveals redraws without touching `TabIcon`.
  const first = drawn();
  let last = first;
  let redraws = 0;
  for (let version = 1; version <= 200; version++) {
    // Takes the three kinds of event in turn. Version 1 is a check-in, 2 a match state and 3 a
    // user match, and then it starts over.
    const event = [userMatchesUpdated, userMatchCheckinUpdated, matchStateUpdated][version % 3];
    if (event) push(event, {...match, version});
    // Spreads 200 events over at least a second and gives React time to draw before the icons are
    // compared. Several redraws of an icon within one pause count as one.
    await new Promise(resolve => setTimeout(resolve, 5));
    const now = drawn();
    // Compares by position, which relies on the icons keeping their order. The sum runs over all
    // events, so it can exceed the number of icons.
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
        // Each activity is a minute older than the one before it, so a higher index continues the
        // feed into the past and, in the end, into earlier days.
        const time = Date.now() - (first + i) * 60_000;
        const about = {recipient: me, reference: me, interactors: [me], created_at: time};
        return {id: String(first + i), type: 'follow', count: 1, status: 'read', ...about};
      }) as SentActivity[],
    );
  const request = getActivityList.request('page', args);
  const known = [request, getActivityList.success('page', makePage(0, 1000), args)];
  // Starting from `undefined` makes the reducer supply its own initial state. The request goes
  // first, as in the app, and then the answer with the first 1,000 activities.
  const feed = known.reduce(activities_next, undefined as never);
  const select = makeSelectActivitiesByRecipientId();
  const ms = time(run => {
    // Run 0 adds the IDs 1000 to 1019 and run 1 adds 1020 to 1039, always to the same `feed`,
    // which therefore stays at 1,000. New IDs keep the selector from reusing its last result.
    // Making the page is part of the measured time.
    const page = getActivityList.success('page', makePage(1000 + run * 20, 20), args);
    const state = {activities_next: activities_next(feed, page)} as RootState;
    groupByDay(select(state, {recipientId: 'me_user'}), Date.now());
  });
  // A frame lasts about 16.67 ms, so a median of 1.667 ms prints as 10.0 %.
  return `${((ms / FRAME) * 100).toFixed(1)} % of a frame  (${ms.toFixed(3)} ms)`;
}

function makeMessageParser() {
  // Turns the two fractions into the orders by which the mention and emoji rules take their place
  // among the others.
  const {mention, emoji} = makeRelativeRuleOrder({mention: 0.3, emoji: 0.1});
  const draw = (text: string, key: number) => createElement('b', {key}, text);
  // The mention rule here takes an @ and whatever follows up to the next space, and keeps the @ in
  // the name.
  return makeParser({
    ...makeTextRules(),
    ...makeLinkAndUrlRule({type: 'message'}),
    list: listItemRule,
    emoji: makeSimplifiedEmojiRule(emoji, draw),
    mention: {order: mention, match: anywhere(/^@\S*/), parse: ([name]) => ({name})},
  });
}

function parseMessage(message: string, runs: number): string {
  // The parser is built once, outside the timed part, while each run gets a fresh state object.
  const parse = makeMessageParser();
  const ms = time(() => parse({}, message), runs);
  return `${((ms / FRAME) * 100).toFixed(1)} % of a frame  (${ms.toFixed(3)} ms)`;
}

/**
 * The counts must agree with the title in `FIGURES`: two emoji repeated five times, three
 * mentions, and one bare and one named link.
 */
const MESSAGE = `@ann @bob_the_second **gg wp**, what a match! ${':joy: nice :lit: '.repeat(5)}
See https://example.com/match/1-2-3?tab=stats and [the bracket](https://example.com/bracket), @cat`;

async function main(): Promise<void> {
  // Waits for one figure before it begins the next, so that they don't slow each other down.
  for (const [title, measure] of Object.entries(FIGURES)) {
    console.log(`${title.padEnd(75)} ${await measure()}`);
  }
}

// Stands last because `main` reaches constants such as `MESSAGE`, which must be initialized by
// then. If a figure fails, the ones after it aren't printed.
void main();
