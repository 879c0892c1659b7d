/*
 * Renders match items with different states and teams, and checks which result marks appear and
 * whether the card can be pressed. Both tables go through one helper, which supplies the store and
 * a default id.
 */
import {configureStore} from '@reduxjs/toolkit';
import {screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import type {Match} from '#/matchmaking/data/match/types';
import {render} from '#/ui/testing/render';
import {MatchItem} from './MatchItem';

/**
 * The store is empty, so these tests cover only what comes from the `match` prop.
 */
const renderMatch = (match: object) =>
  render(
    <Provider store={configureStore({reducer: () => ({})})}>
      <MatchItem match={{id: 'm', ...match} as unknown as Match} />
    </Provider>,
  );

test.each([
  ['SCHEDULED', undefined, ['VS']],
  ['CHECK_IN', undefined, []],
  ['VOTING', undefined, ['VS']],
  ['CANCELLED', undefined, ['Cancelled']],
  ['FINISHED', undefined, ['W', 'L']],
  ['FINISHED', 'FINISHED', ['W', 'L']],
  ['FINISHED', 'CANCELLED', ['Cancelled']],
  ['FINISHED', 'ABORTED', ['Aborted']],
] as const)('shows a match in the state %s with the status %s as %j', (state, status, marks) => {
  const teams = {faction1: {name: 'Owls'}, faction2: {name: 'Foxes'}};
  // Each case gets the same winner, so the scheduled and canceled cases also prove that a label
  // replaces the results.
  const summaryResults = {winner: 'faction1'};
  renderMatch({state, status, teams, summaryResults});
  expect(screen.getByText('Owls')).toBeTruthy();
  const shown = screen.queryAllByText(/^(VS|W|L|Cancelled|Aborted)$/);
  expect(shown.map(({props}) => props.children)).toEqual(marks);
});

/**
 * The roster matters here: a finished match in which exactly one team has a roster is a bye and
 * has no button.
 */
const owls = {name: 'Owls', roster: [{id: 'a'}]};

test.each([
  ['FINISHED', owls, {name: 'bye'}, 0],
  ['SCHEDULED', owls, {name: 'bye'}, 1],
  ['FINISHED', owls, owls, 1],
  // Some responses omit the players of both teams, which doesn't make the match a bye.
  ['FINISHED', {name: 'Owls'}, {name: 'Foxes'}, 1],
])(
  'a match in the state %s between %j and %j has this number of buttons: %i',
  (state, faction1, faction2, rooms) => {
    renderMatch({state, teams: {faction1, faction2}});
    expect(screen.queryAllByRole('button')).toHaveLength(rooms);
  },
);
