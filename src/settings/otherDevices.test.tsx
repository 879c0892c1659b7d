import {act, fireEvent, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {setAccount} from '#/auth/session/actions';
import {membershipsUpdated} from '#/missions/data/memberships/events';
import {renderInApp} from '../../tests/renderInApp';
import {SettingsGender} from './details/GenderScreen';
import {SettingsEmail} from './email/EmailScreen';
import {SettingsNickname} from './nickname/NicknameScreen';

/** Returns a function that changes the account, as another device of the player does. */
function openForm(form: ReactElement, account: object) {
  const {store} = renderInApp(form, {state: {session: {guid: 'me', ...account} as never}});
  const premium = {subscriptionId: 'premium', membershipType: 'premium'};
  // Only premium members can change their nickname.
  const memberships = {
    type: membershipsUpdated.dataActionType,
    payload: {entity: [premium]},
    meta: {userId: 'me'},
  };
  act(() => void store.dispatch(memberships));
  return (change: object) =>
    act(() => void store.dispatch(setAccount({guid: 'me', ...change} as never)));
}

test.each([
  ['email', <SettingsEmail key="email" />, 'New email address'],
  ['nickname', <SettingsNickname key="nickname" />, 'Nickname'],
])('the form for the %s shows a change from another device', (name, form, label) => {
  const changeAccount = openForm(form, {[name]: 'old'});
  changeAccount({[name]: 'new'});
  expect(screen.getByLabelText(label)).toHaveProp('value', 'new');
  // Requests of the form would otherwise fail after the test, and update the form.
  screen.unmount();
});

test('the form for the nickname does not offer to undo a change from another device', () => {
  const changeAccount = openForm(<SettingsNickname />, {nickname: 'old'});
  const field = () => screen.getByLabelText('Nickname');
  fireEvent.changeText(field(), 'new');
  // The nickname is saved, and then changed again on another device.
  for (const nickname of ['new', 'newer']) changeAccount({nickname});
  expect(field()).toHaveProp('value', 'newer');
  // Requests of the form would otherwise fail after the test, and update the form.
  screen.unmount();
});

test('the form for the gender does not offer to undo a change from another device', () => {
  const changeAccount = openForm(<SettingsGender />, {gender: 'Female'});
  const saveButton = () => screen.getByRole('button', {name: 'Save changes'});
  const expectSaved = (gender: string) => {
    expect(screen.getByRole('radio', {checked: true})).toHaveProp('accessibilityLabel', gender);
    expect(saveButton()).toBeDisabled();
  };
  changeAccount({gender: 'Male'});
  expectSaved('Male');

  fireEvent.press(screen.getByRole('radio', {name: 'Female'}));
  expect(saveButton()).toBeEnabled();
  // The choice is saved, and then changed again on another device.
  for (const gender of ['Female', 'Male']) changeAccount({gender});
  expectSaved('Male');
});
