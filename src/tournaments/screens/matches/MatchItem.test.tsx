import {configureStore} from '@reduxjs/toolkit';
import {screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import type {Match} from '#/matchmaking/data/match/types';
import {render} from '#/ui/testing/render';
import {MatchItem} from './MatchItem';

test.each([
  ['SCHEDULED', undefined, ['VS']],
  ['CHECK_IN', undefined, []],
  ['VOTING', undefined, ['VS']],
  ['CANCELLED', undefined, ['Cancelled']],
  ['FINISHED', undefined, ['W', 'L']],
  ['FINISHED', 'FINISHED', ['W', 'L']],
  ['FINISHED', 'CANCELLED', ['Cancelled']],
  ['FINISHED', 'ABORTED', ['Aborted']],
] as const)('a match in %s with the status %s is marked %j', (state, status, marks) => {
  const teams = {faction1: {name: 'Owls'}, faction2: {name: 'Foxes'}};
  const summaryResults = {winner: 'faction1'};
  render(
    <Provider store={configureStore({reducer: () => ({})})}>
      <MatchItem match={{id: 'm', state, status, teams, summaryResults} as unknown as Match} />
    </Provider>,
  );
  expect(screen.getByText('Owls')).toBeTruthy();
  const shown = screen.queryAllByText(/^(VS|W|L|Cancelled|Aborted)$/);
  expect(shown.map(({props}) => props.children)).toEqual(marks);
});
