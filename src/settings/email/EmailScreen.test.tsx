/*
 * Renders the email form with a store, types into its fields by label, and checks which drafts
 * remain and what is sent. Each test puts its own adapter on the API client, so the form goes
 * through its real validation and save path without a network.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {saveOpenForms} from '#/core/memory/drafts';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../tests/renderInApp';
import {SettingsEmail} from './EmailScreen';

test('saves the addresses but not the password, and nothing after the address was changed', async () => {
  const {store, actions} = renderInApp(<SettingsEmail />, {
    state: {session: {guid: 'me', email: 'old@a.test'} as never},
  });
  const enter = (label: string, text: string) =>
    fireEvent.changeText(screen.getByLabelText(label), text);
  // Dispatches first and reads afterwards, so each call returns the open forms as they are at that
  // moment.
  const getSavedForm = () => {
    act(() => void store.dispatch(saveOpenForms()));
    return store.getState().drafts.open;
  };
  expect(getSavedForm()).toEqual({});
  // A password manager fills in both fields at once.
  act(() => {
    // Both changes share one `act`, so the form doesn't render between them. Each change must
    // build on the previous state, or the second would drop the first address.
    enter('New email address', 'new@a.test');
    enter('Confirm new email address', 'new@a.test');
  });
  enter('Confirm password', 'secret');
  const addresses = {email: 'new@a.test', confirmEmail: 'new@a.test'};
  expect(getSavedForm()).toEqual({'settings email': addresses});

  zelvanApi.setAdapter(async config => {
    return {data: {payload: {}}, status: 200, statusText: '', headers: {}, config};
  });
  // The async `act` waits for the request's promises, so the sign-out has been dispatched before
  // the next line.
  await act(async () => fireEvent.press(screen.getByRole('button', {name: 'Save changes'})));
  expect(actions.at(-1)).toMatchObject({type: 'LOGOUT'});
  expect(getSavedForm()).toEqual({});
});

test('ignores spaces around the addresses, which keyboards can add', async () => {
  const bodies: string[] = [];
  zelvanApi.setAdapter(async config => {
    bodies.push(config.data);
    return {data: {payload: {}}, status: 200, statusText: '', headers: {}, config};
  });
  renderInApp(<SettingsEmail />, {state: {session: {guid: 'me', email: 'old@a.test'} as never}});
  // Only this address ends in a space. Compared untrimmed, the two would differ and the save
  // button would stay disabled.
  fireEvent.changeText(screen.getByLabelText('New email address'), 'new@a.test ');
  fireEvent.changeText(screen.getByLabelText('Confirm new email address'), 'new@a.test');
  fireEvent.changeText(screen.getByLabelText('Confirm password'), 'secret');
  await act(async () => fireEvent.press(screen.getByRole('button', {name: 'Save changes'})));
  // The closing quote directly after the address proves that no space was sent.
  expect(bodies.join()).toContain('"new@a.test"');
});
