import type {ScreenParams} from '#/navigation/routes/params';
import {ROUTES, TAB_ROOTS} from '#/navigation/routes/routeTable';
import {clock} from './clock';
import {feed} from './players/feed';
import {match} from './players/match';
import {people} from './players/people';
import {tournaments} from './players/tournaments';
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

const getKeys = (record: object) => Object.keys(record) as (keyof ScreenParams)[];

function startApp(device: Parameters<typeof import('./renderedApp').startApp>[0]) {
  jest.resetModules();
  // Create a new event target for each app. Otherwise, apps that have ended would still receive
  // events and stay in memory.
  const events = new EventTarget();
  const addEventListener = events.addEventListener.bind(events);
  Object.assign(globalThis, {addEventListener, requestAnimationFrame: clock.requestFrame});
  return (require('./renderedApp') as typeof import('./renderedApp')).startApp(device);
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
