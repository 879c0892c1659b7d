/*
 * Checks that screen readers meet a table row once, as a single button.
 */
import {screen} from '@testing-library/react-native';
import {renderInApp} from '../../../../tests/renderInApp';
import {GroupTable} from './GroupTable';

test('announces all values of a row together with the name', () => {
  // Without points and with null prizes, the label leaves both columns out.
  const ranking = {id: 'r', position: 1, played: 3, won: 2, lost: 1, prizes: null};
  renderInApp(<GroupTable rankings={[{...ranking, placement: {entity_name: 'Ants'}}]} />);
  const name = '1, Ants, Matches 3, Won 2, Lost 1, Difference 1';
  expect(screen.getByRole('button', {name})).toBeTruthy();
  expect(screen.queryByText('3')).toBeNull();
});
