import {clock} from './clock';
import {play} from './play';
import {feed} from './players/feed';
import {match} from './players/match';
import {people} from './players/people';
import {tournaments} from './players/tournaments';
import {SETTINGS} from './settings';

const AREAS = {feed, match, people, tournaments};
// The library of animations has frames of no length in tests.
jest.mock('react-native-worklets/lib/module/runLoop/uiRuntime/mockedRequestAnimationFrame', () => {
  const {requestAnimationFrame} = globalThis;
  return {mockedRequestAnimationFrame: requestAnimationFrame};
});

function boot(device: Parameters<typeof import('./drawn').boot>[0]) {
  jest.resetModules();
  // An app that has ended must not be heard, nor kept in memory.
  const events = new EventTarget();
  const addEventListener = events.addEventListener.bind(events);
  Object.assign(globalThis, {addEventListener, requestAnimationFrame: clock.requestFrame});
  return (require('./drawn') as typeof import('./drawn')).boot(device);
}

beforeAll(() => {
  // Noted for the phones' check, worklets would keep every app in memory.
  Reflect.deleteProperty(Function.prototype, '__closure');
  Object.assign(process.env, SETTINGS);
  // The app goes on by itself here, as on a phone.
  Object.assign(globalThis, {IS_REACT_ACT_ENVIRONMENT: false});
  // What the app logs it reports as well.
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockReturnValue();
});

if (process.env.LIVES) test('plays evenings', () => play(AREAS, boot), 36_000_000);
else test.skip('`npm run lives` plays evenings here', () => undefined);
