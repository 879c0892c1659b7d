import {Platform} from 'react-native';
import {getAllVisits} from '../visit';
import {findRouteFaults, getRouteAfterBack, remountRoot} from './app';

if (Platform.OS === 'android') {
  // This test must be the first, because the app starts on the page of the last selected game.
  test('the way back from a game leads to the library', async () => {
    expect(await getRouteAfterBack('CurrentGame')).toBe('GameLibrary');
  });
}

test('every route has an entry in tests/visits', () => {
  const {SCREENS, TAB_SCREENS} = require('#/app/screens');
  const visited = new Set<string>(getAllVisits().map(([route]) => route));
  expect(Object.keys({...SCREENS, ...TAB_SCREENS}).filter(name => !visited.has(name))).toEqual([]);
});

test.each(getAllVisits())('%s', async (route, visit) => {
  expect(await findRouteFaults(route, visit)).toEqual([]);
});

test.each([
  ['after the old one has gone', false],
  ['before the old one goes', true],
])('a root that is mounted anew %s shows the same app', async (_, isOldRootLate) => {
  expect(await remountRoot(isOldRootLate)).toEqual([]);
});
