import {clock} from './clock';
import {feed} from './players/feed';
import {match} from './players/match';
import {people} from './players/people';
import {tournaments} from './players/tournaments';
import {type Order, playMany} from './playMany';
import {SETTINGS} from './settings';

// The library of animations has frames of no length in tests.
jest.mock('react-native-worklets/lib/module/runLoop/uiRuntime/mockedRequestAnimationFrame', () => {
  const {requestAnimationFrame} = globalThis;
  return {mockedRequestAnimationFrame: requestAnimationFrame};
});

const AREAS = {feed, match, people, tournaments};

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

test('evenings of the drawn app', async () => {
  const order: Order = JSON.parse(process.env.LIVES ?? '{}');
  Object.assign(process.env, SETTINGS);
  // The app goes on by itself here, as on a phone.
  Object.assign(globalThis, {IS_REACT_ACT_ENVIRONMENT: false});
  // What the app logs it reports as well.
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockReturnValue();
  let isLoaded = false;
  const failures = await playMany(AREAS[order.area as keyof typeof AREAS], order, device => {
    if (isLoaded) keepPackages();
    isLoaded = true;
    jest.resetModules();
    Object.assign(globalThis, {requestAnimationFrame: clock.requestFrame});
    return (require('./drawn') as typeof import('./drawn')).boot(device);
  });
  if (failures) process.exitCode = 1;
}, 3_600_000);
