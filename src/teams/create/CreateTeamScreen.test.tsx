import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {renderInApp} from '../../../tests/renderInApp';
import {CreateTeamScreen} from './CreateTeamScreen';

const mockCreate = jest.fn();
jest.mock('#/teams/data/hooks', () => ({
  useCreateTeam: () => ({dispatchAndWait: mockCreate, isLoading: false}),
}));

// Don't navigate, because the test has no screen for the new team.
jest.mock('#/navigation/navigationService', () => ({
  ...jest.requireActual('#/navigation/navigationService'),
  dispatchToOwnNavigator() {},
}));

test('restores the form after a link closed it, unless the team was created', async () => {
  let state: Partial<RootState> = {session: {guid: 'me', email_verified: true} as never};
  const route = {params: {selectedGame: 'cs2'}} as never;
  const render = () => renderInApp(<CreateTeamScreen route={route} />, {state});
  let app = render();
  const open = () => {
    app = render();
  };
  const closeByLink = () => {
    screen.unmount();
    state = app.store.getState();
  };
  const name = () => screen.getByLabelText('Name');
  fireEvent.changeText(name(), 'Late Shift ');
  fireEvent.changeText(screen.getByLabelText('Tag'), 'LATE');
  closeByLink();
  open();
  expect(name()).toHaveDisplayValue('Late Shift ');

  let sendResponse = (_team: object) => {};
  mockCreate.mockReturnValue(new Promise(resolve => (sendResponse = resolve)));
  fireEvent.press(screen.getByRole('button', {name: 'Create'}));
  expect(mockCreate).toHaveBeenCalledWith(expect.objectContaining({name: 'Late Shift'}));
  closeByLink();
  await act(async () => sendResponse({guid: 't'}));
  state = app.store.getState();
  open();
  expect(name()).toHaveDisplayValue('');
});
