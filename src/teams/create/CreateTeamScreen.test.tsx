import {act, fireEvent, screen} from '@testing-library/react-native';
import {renderInApp} from '../../../tests/renderInApp';
import {CreateTeamScreen} from './CreateTeamScreen';

const mockCreate = jest.fn();
jest.mock('#/teams/data/hooks', () => ({
  useCreateTeam: () => ({dispatchAndWait: mockCreate, isLoading: false}),
}));

// The test has no screen for the new team.
jest.mock('#/navigation/navigationService', () => ({
  ...jest.requireActual('#/navigation/navigationService'),
  dispatchHere() {},
}));

test('a form that a link closes is handed back, unless its team has been created by then', async () => {
  const state = {session: {guid: 'me', email_verified: true} as never};
  const route = {params: {selectedGame: 'cs2'}} as never;
  const open = () => renderInApp(<CreateTeamScreen route={route} />, {state});
  const name = () => screen.getByLabelText('Name');
  open();
  fireEvent.changeText(name(), 'Late Shift');
  fireEvent.changeText(screen.getByLabelText('Tag'), 'LATE');
  screen.unmount();
  open();
  expect(name()).toHaveDisplayValue('Late Shift');

  let answer = (_team: object) => {};
  mockCreate.mockReturnValue(new Promise(resolve => (answer = resolve)));
  fireEvent.press(screen.getByRole('button', {name: 'Create'}));
  screen.unmount();
  await act(async () => answer({guid: 't'}));
  open();
  expect(name()).toHaveDisplayValue('');
});
