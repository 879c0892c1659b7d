import {Platform} from 'react-native';
import {getAllVisits} from '../visit';
import {findRouteFaults, getRouteAfterBack, remountRoot} from './app';

if (Platform.OS === 'android') {
  // This test must be the first, because the app starts on the page of the last selected game.
  test('returns from a game to the game library', async () => {
    expect(await getRouteAfterBack('CurrentGame')).toBe('GameLibrary');
  });
}

test('every route has an entry in tests/visits', () => {
  const {SCREENS, TAB_SCREENS} = require('#/app/screens');
  const visited = new Set<string>(getAllVisits().map(([route]) => route));
  expect(Object.keys({...SCREENS, ...TAB_SCREENS}).filter(name => !visited.has(name))).toEqual([]);
});

test.each(getAllVisits())('opens %s without faults', async (route, visit) => {
  expect(await findRouteFaults(route, visit)).toEqual([]);
});

test.each([
  ['after the old root is removed', false],
  ['before the old root is removed', true],
])('keeps the open screens if the app is rendered again %s', async (_, isOldRootLate) => {
  expect(await remountRoot(isOldRootLate)).toEqual([]);
});
