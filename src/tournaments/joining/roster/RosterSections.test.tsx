/*
 * Checks which position the roster reports when the captain presses a player, once with a line-up
 * of the right size and once with one that is too large.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import type {Championship} from '#/tournaments/data/championship/types';
import {renderInApp} from '../../../../tests/renderInApp';
import {RosterSections} from './RosterSections';

/**
 * Ids double as nicknames, so the pressed text and the expected player id match.
 */
const MEMBERS = ['Ann', 'Bob', 'Cyd'].map(id => ({id, nickname: id}));

test.each([
  ['replaces a single player', ['Ann', 'Bob'], {mode: 'player', playerId: 'Bob'}],
  [
    'removes several players if the line-up is too large',
    ['Ann', 'Bob', 'Cyd'],
    {mode: 'player', multipleSelect: true},
  ],
])('the captain %s', (_, roster, position) => {
  const onSelectPosition = jest.fn();
  const championship = {id: 'c', matchConfiguration: {overview: {team_size: 2}}} as Championship;
  renderInApp(
    <RosterSections
      championship={championship}
      lineUp={{leader: 'Ann', roster}}
      members={MEMBERS}
      onSelectPosition={onSelectPosition}
    />,
  );
  // Bob is pressed because his name appears once. Ann, the leader, is also listed in the captain
  // section, and getByText fails on two matches.
  fireEvent.press(screen.getByText('Bob'));
  expect(onSelectPosition).toHaveBeenCalledWith(position);
});
