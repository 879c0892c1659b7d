/*
 * Checks that the team form survives being unmounted, and that creating a team empties it unless
 * the user has typed something newer in the meantime. Both cases run the same steps: fill in the
 * form, close and reopen it, submit, close it while the request is pending, and then resolve the
 * request by hand.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {View} from 'react-native';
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

test.each([
  ['is empty', [], ''],
  ['keeps newer contents', ['Early Shift', 'EARLY'], 'Early Shift'],
])(
  'restores the form after a link closed it, but once the team is created, the form %s',
  async (_, newer, finalName) => {
    const route = {params: {selectedGame: 'cs2'}} as never;
    const {rerender} = renderInApp(<View />, {
      state: {session: {guid: 'me', email_verified: true} as never},
    });
    const open = () => rerender(<CreateTeamScreen route={route} />);
    // Rendering another element unmounts the screen, so component state is lost and only a draft
    // kept outside it can restore the fields.
    const closeByLink = () => rerender(<View />);
    const getField = (label: string) => screen.getByLabelText(label);
    /** Fills in both fields at once, as a password manager does. */
    const enter = (name?: string, tag?: string) =>
      act(() => {
        // No render happens between the two events. A handler that spread the rendered values
        // instead of the previous draft would lose the name.
        fireEvent.changeText(getField('Name'), name);
        fireEvent.changeText(getField('Tag'), tag);
      });
    open();
    enter('Late Shift ', 'LATE');
    closeByLink();
    open();
    expect(getField('Name')).toHaveDisplayValue('Late Shift ');
    expect(getField('Tag')).toHaveDisplayValue('LATE');

    let sendResponse = (_team: object) => {};
    // Stays pending until `sendResponse` is called, so that the screen can close first.
    mockCreate.mockReturnValue(new Promise(resolve => (sendResponse = resolve)));
    fireEvent.press(screen.getByRole('button', {name: 'Create'}));
    expect(mockCreate).toHaveBeenLastCalledWith(expect.objectContaining({name: 'Late Shift'}));
    closeByLink();
    if (newer.length) {
      open();
      enter(...newer);
      closeByLink();
    }
    await act(async () => sendResponse({guid: 't'}));
    open();
    expect(getField('Name')).toHaveDisplayValue(finalName);
  },
);
