import {Platform} from 'react-native';
import {clock} from './clock';
import {feed} from './players/feed';
import {match} from './players/match';
import {people} from './players/people';
import {tournaments} from './players/tournaments';
import {type Order, playMany} from './playMany';
import {SETTINGS} from './settings';

const AREAS = {feed, match, people, tournaments};
/** What every check plays. `npm run lives` asks for others. */
const CHECKED = Object.keys(AREAS).map((area): Order => ({area, seed: 2, runs: 1}));
const ORDERS: Order[] = process.env.LIVES ? [JSON.parse(process.env.LIVES)] : CHECKED;

// The library of animations has frames of no length in tests.
jest.mock('react-native-worklets/lib/module/runLoop/uiRuntime/mockedRequestAnimationFrame', () => {
  const {requestAnimationFrame} = globalThis;
  return {mockedRequestAnimationFrame: requestAnimationFrame};
});

const kept = new Set<string>();

/** A start loads the app anew, but not the packages, which hold nothing of it. */
function keepPackages() {
  for (const path of Object.keys(require.cache)) {
    if (!path.includes('/node_modules/') || kept.has(path)) continue;
    const loaded = require(path);
    jest.doMock(path, () => loaded);
    kept.add(path);
  }
}

let isLoaded = false;

function boot(device: Parameters<typeof import('./drawn').boot>[0]) {
  if (isLoaded) keepPackages();
  isLoaded = true;
  jest.resetModules();
  // An app that has ended must not be heard, nor kept in memory.
  const events = new EventTarget();
  const addEventListener = events.addEventListener.bind(events);
  Object.assign(globalThis, {addEventListener, requestAnimationFrame: clock.requestFrame});
  return (require('./drawn') as typeof import('./drawn')).boot(device);
}

beforeAll(() => {
  Object.assign(process.env, SETTINGS);
  // The app goes on by itself here, as on a phone.
  Object.assign(globalThis, {IS_REACT_ACT_ENVIRONMENT: false});
  // What the app logs it reports as well.
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockReturnValue();
});

const onIPhone = Platform.OS === 'ios' ? test : test.skip;

onIPhone.each(ORDERS)(
  '$runs evenings of $area from seed $seed',
  async order => {
    const area = AREAS[order.area as keyof typeof AREAS];
    const {failures, report} = await playMany(area, order, boot);
    if (process.env.LIVES) process.stdout.write(`${report.join('\n')}\n`);
    if (failures) throw new Error(report.slice(-20).join('\n'));
  },
  3_600_000,
);
