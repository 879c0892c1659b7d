/*
 * Renders the list of matches from a prepared store state and compares the displayed names in
 * their order on the screen.
 */
import {screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../tests/renderInApp';
import {Matches} from './MatchesScreen';

// The promise never settles, so no response or error can change the prepared state while the test
// runs.
zelvanApi.setAdapter(() => new Promise(() => {}));

test('sorts scheduled matches by date, and names both teams for a substitute', () => {
  const team = (name: string) => ({name, roster: [{id: name}]});
  const matches = [
    {id: 'a', teams: {faction1: team('me'), faction2: team('Ants')}},
    {id: 'b', schedule: '2030-02-01', teams: {faction1: team('me'), faction2: team('Bees')}},
    {id: 'c', schedule: '2030-01-01', teams: {faction1: team('Cats'), faction2: team('Dogs')}},
    {id: 'd', schedule: '2029-01-01', gameModeType: 'ffa', teams: {faction1: team('Eels')}},
  ];
  const entities = Object.fromEntries(
    matches.map(match => [`me|${match.id}`, {...match, state: 'SCHEDULED'}]),
  );
  const state = {session: {guid: 'me'}, userMatches: {entities, requests: {}}};
  renderInApp(<Matches />, {state: state as unknown as Partial<RootState>});
  // Ants come last because match a has no date. The user is in neither roster of match c, so both
  // of its teams are named.
  const names = screen.getAllByText(/Ants|Bees|Cats|Matchroom/).map(({props}) => props.children);
  expect(names).toEqual(['Matchroom', 'Cats · Dogs', 'Bees', 'Ants']);
});
