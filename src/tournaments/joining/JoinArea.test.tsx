import {act, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {getChampionship} from '#/tournaments/data/championship/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {JoinArea} from './JoinArea';

test('nobody is offered a way out of a tournament that is still to be read', () => {
  const entry = {id: 's', championship: {id: 'c'}, roster: ['me'], team: {id: 't'}};
  const {store} = renderInApp(<JoinArea championshipId="c" />, {
    state: {
      session: {guid: 'me'},
      championshipSubscriptions: {entities: {s: entry}, requests: {}},
    } as unknown as Partial<RootState>,
  });
  expect(screen.queryByText('Leave tournament')).toBeNull();
  const args = {championshipId: 'c'};
  act(() => void store.dispatch(getChampionship.success('read', {id: 'c', status: 'join'}, args)));
  expect(screen.getByText('Leave tournament')).toBeOnTheScreen();
});
