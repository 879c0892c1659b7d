import {readFileSync} from 'node:fs';
import type {ScreenParams} from '#/navigation/routes/params';
import {ROUTES, TAB_ROOTS} from '#/navigation/routes/routeTable';
import {clock} from './clock';
import type {Device} from './device';
import {feed} from './players/feed';
import {match} from './players/match';
import {people} from './players/people';
import {tournaments} from './players/tournaments';
import type {RenderedApp} from './renderedApp';
import {runSimulations} from './runSimulations';
import {SETTINGS} from './settings';

const AREAS = {feed, match, people, tournaments};

/** Routes that no simulation needs to open, because their data can't be outdated. */
const ROUTES_WITHOUT_AREA: {[Name in keyof ScreenParams]?: string} = {
  AndroidVideoModal: 'shows only the video from its params',
  DescriptionDetails: 'shows only the text from its params',
  EndOfTournament: 'shows the result of a tournament that has ended',
  ErrorScreen: 'shows only the text from its params',
  MatchOverview: 'shows only the names from its params',
  SettingsAbout: 'shows only links',
  NotificationPermissions: 'only asks for a permission',
  RoutingScreen: 'immediately opens another route',
  Storybook: 'is only for developers',
  TabBar: 'contains the tabs, which have their own routes',
  Turnstile: 'contains a web page, which is not rendered here',
};
// In tests, the frames of the animation library take no time. Use the frames of the virtual clock
// instead.
jest.mock('react-native-worklets/lib/module/runLoop/uiRuntime/mockedRequestAnimationFrame', () => {
  const {requestAnimationFrame} = globalThis;
  return {mockedRequestAnimationFrame: requestAnimationFrame};
});
// `renderedApp` replaces the view that uses this package.
jest.mock('rive-react-native', () => ({}));

const getKeys = (record: object) => Object.keys(record) as (keyof ScreenParams)[];

/** Loads the production builds of React and Redux, because they are faster. */
function loadProductionBuilds(): void {
  // Forget the development builds, which the setup of the tests has loaded.
  jest.resetModules();
  const {NODE_ENV} = process.env;
  Object.assign(process.env, {NODE_ENV: 'production'});
  for (const name of ['react', 'react/jsx-runtime', 'react/compiler-runtime']) require(name);
  for (const name of ['react-test-renderer', 'react-redux', 'reselect']) require(name);
  Object.assign(process.env, {NODE_ENV});
}

/** Returns a function that runs all modules of the app, which `bundleRenderedApp` has bundled. */
function loadBundle() {
  loadProductionBuilds();
  const code = readFileSync(process.env.APP_BUNDLE ?? '', 'utf8');
  return new Function('module', 'exports', 'require', code);
}

let runBundle: ReturnType<typeof loadBundle> | undefined;

/**
 * Starts the app on a simulated phone. Each start runs all modules of the app again, so that nothing
 * remains of an earlier start, as in a new process.
 */
function startApp(device: Device): RenderedApp {
  // Load the bundle only now, because some packages keep the clock that they find.
  runBundle ??= loadBundle();
  // Create a new event target for each app. Otherwise, apps that have ended would still receive
  // events and stay in memory.
  const events = new EventTarget();
  const addEventListener = events.addEventListener.bind(events);
  Object.assign(globalThis, {addEventListener, requestAnimationFrame: clock.requestFrame});
  const module = {exports: {} as typeof import('./renderedApp')};
  runBundle(module, module.exports, require);
  return module.exports.startApp(device);
}

beforeAll(() => {
  // The tests in tests/phones record all worklets with this property. Here, the record would keep
  // every app in memory.
  Reflect.deleteProperty(Function.prototype, '__closure');
  Object.assign(process.env, SETTINGS);
  // Lets React render changes by itself, as on a phone. Tests usually trigger this with `act`.
  Object.assign(globalThis, {IS_REACT_ACT_ENVIRONMENT: false});
  // Hide the app's log. The app also reports its errors, and the simulation checks these reports.
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockReturnValue();
});

if (process.env.LIVES) test('runs simulations', () => runSimulations(AREAS, startApp), 36_000_000);
else
  test('every route is part of a simulation or has a reason not to be', () => {
    const shown = Object.values(AREAS).flatMap(({visiblePages}) => visiblePages);
    const routes = getKeys({...ROUTES, ...TAB_ROOTS});
    expect(routes.filter(name => !shown.includes(name) && !ROUTES_WITHOUT_AREA[name])).toEqual([]);
  });
