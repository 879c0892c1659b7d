import {allVisits} from '../visit';
import {faultsOf} from './app';

test('every route has an entry in tests/visits', () => {
  const {SCREENS, TAB_SCREENS} = require('#/app/screens');
  const visited = new Set<string>(allVisits().map(([route]) => route));
  expect(Object.keys({...SCREENS, ...TAB_SCREENS}).filter(name => !visited.has(name))).toEqual([]);
});

test.each(allVisits())('%s', async (route, visit) => {
  expect(await faultsOf(route, visit)).toEqual([]);
});
