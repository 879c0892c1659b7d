import {configureStore} from '@reduxjs/toolkit';
import {screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import type {Match} from '#/matchmaking/data/match/types';
import {render} from '#/ui/testing/render';
import {MatchItem} from './MatchItem';

test.each([
  ['SCHEDULED', true],
  ['CHECK_IN', false],
  ['VOTING', true],
  ['CANCELLED', false],
] as const)('a match in %s is marked as a duel: %s', (state, isMarked) => {
  const teams = {faction1: {name: 'Owls'}, faction2: {name: 'Foxes'}};
  render(
    <Provider store={configureStore({reducer: () => ({})})}>
      <MatchItem match={{id: 'm', state, teams} as unknown as Match} />
    </Provider>,
  );
  expect(screen.getByText('Owls')).toBeTruthy();
  expect(screen.queryByText('VS') !== null).toBe(isMarked);
});
