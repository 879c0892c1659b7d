/*
 * Runs the library selector on three hand-built states and compares both sections, order included.
 */
import type {RootState} from '#/app/rootReducer';
import {selectLibraryGameIds} from './selectLibraryGameIds';

const records = {
  ember: {id: 'ember', visibleOnMobile: true},
  siege: {id: 'siege'},
  drift: {id: 'drift'},
};

// In the second case "gone" has neither a record nor a configuration, so it is dropped.
test.each([
  ['before the account is loaded', undefined, [], ['ember'], ['siege', 'drift']],
  [
    'without the configurations of the games',
    {drift: {}, gone: {}},
    [],
    ['ember'],
    ['drift', 'siege'],
  ],
  [
    'with the configurations of the games',
    {drift: {}, old: {}},
    ['drift', 'old'],
    ['ember'],
    ['drift', 'old', 'siege'],
  ],
])('selects the games of both sections %s', (_, games, configured, mobile, other) => {
  // Without linked games the session itself is undefined, as it is before the account is loaded.
  const state = {
    session: games && {games},
    accountIntegration: {entity: {games: records}},
    games: {entities: Object.fromEntries(configured.map(game => [game, {game}]))},
    featureFlagsNext: {entities: {}},
  };
  expect(selectLibraryGameIds(state as unknown as RootState)).toEqual({mobile, other});
});
