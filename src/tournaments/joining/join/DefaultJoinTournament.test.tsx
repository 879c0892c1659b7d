/*
 * Renders the join section with one seeded championship and checks whether it says that the
 * tournament is full.
 */
import {screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {renderInApp} from '../../../../tests/renderInApp';
import {DefaultJoinTournament} from './DefaultJoinTournament';

// Two null counts are equal too, so the second row proves that unknown counts don't make a
// tournament full.
test.each([
  [{slots: 8, currentSubscriptions: 8}, 'Tournament is full'],
  [{slots: null, currentSubscriptions: null}, 'Join tournament'],
])('shows a tournament with %j as "%s"', (counts, expected) => {
  const record = {id: 'c', status: 'join', ...counts};
  const state = {championship: {entities: {c: record}, requests: {}}};
  renderInApp(<DefaultJoinTournament championshipId="c" />, {
    state: state as unknown as Partial<RootState>,
  });
  expect(screen.getByText(expected)).toBeOnTheScreen();
});
