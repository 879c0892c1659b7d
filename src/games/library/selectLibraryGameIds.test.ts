import type {RootState} from '#/app/rootReducer';
import {selectLibraryGameIds} from './selectLibraryGameIds';

const records = {
  ember: {id: 'ember', visibleOnMobile: true},
  siege: {id: 'siege'},
  drift: {id: 'drift'},
};

test.each([
  ['before the account is known', undefined, [], ['ember'], ['siege', 'drift']],
  ['without their configurations', {drift: {}, gone: {}}, [], ['ember'], ['drift', 'siege']],
  ['with them', {drift: {}, old: {}}, ['drift', 'old'], ['ember'], ['drift', 'old', 'siege']],
])('the games stand on their shelves %s', (_, games, configured, mobile, other) => {
  const state = {
    session: games && {games},
    accountIntegration: {entity: {games: records}},
    games: {entities: Object.fromEntries(configured.map(game => [game, {game}]))},
    featureFlagsNext: {entities: {}},
  };
  expect(selectLibraryGameIds(state as unknown as RootState)).toEqual({mobile, other});
});
