import {Platform} from 'react-native';
import {allVisits} from '../visit';
import {faultsOf, remount, routeBehind} from './app';

if (Platform.OS === 'android') {
  // The app opens on the game that was chosen last.
  test('the way back from a game leads to the library', async () => {
    expect(await routeBehind('CurrentGame')).toBe('GameLibrary');
  });
}

test('every route has an entry in tests/visits', () => {
  const {SCREENS, TAB_SCREENS} = require('#/app/screens');
  const visited = new Set<string>(allVisits().map(([route]) => route));
  expect(Object.keys({...SCREENS, ...TAB_SCREENS}).filter(name => !visited.has(name))).toEqual([]);
});

test.each(allVisits())('%s', async (route, visit) => {
  expect(await faultsOf(route, visit)).toEqual([]);
});

test.each([
  ['after the old one has gone', false],
  ['before the old one goes', true],
])('a root that is mounted anew %s shows the same app', async (_, isOldRootLate) => {
  expect(await remount(isOldRootLate)).toEqual([]);
});
