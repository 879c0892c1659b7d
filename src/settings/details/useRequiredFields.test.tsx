/*
 * Tests useRequiredFields inside a small component that is connected to a real store, so that
 * typing and account updates reach the hook as they do in the app.
 */
import {act, screen} from '@testing-library/react-native';
import {setAccount} from '#/auth/session/actions';
import {renderInApp} from '../../../tests/renderInApp';
import {useRequiredFields} from './useRequiredFields';

/**
 * Each render replaces this, so the tests must read it again after an update instead of keeping an
 * old copy.
 */
let form: ReturnType<typeof useRequiredFields<'firstname' | 'lastname'>>;
const account = {guid: 'me', firstname: 'Ann', lastname: 'Lee'};

function open(state = {}) {
  const {useAppSelector} = require('#/core/store/hooks') as typeof import('#/core/store/hooks');
  function Form() {
    const {firstname, lastname} = useAppSelector(({session}) => session) as typeof account;
    form = useRequiredFields('settings name', {firstname, lastname});
    return null;
  }
  // The given state comes last. A test can therefore replace the session, or add drafts and keep
  // the default account.
  return renderInApp(<Form />, {state: {session: account as never, ...state}}).store;
}
const type = (name: 'firstname' | 'lastname', text: string) =>
  act(() => form.getFieldProps(name).onChangeText(text));

test('saves only changed texts, without the spaces around them', () => {
  const store = open({session: {...account, lastname: 'Lee '}});
  type('firstname', ' Ann ');
  // " Ann " equals the stored name once trimmed, and the stored "Lee " is trimmed as well, so
  // neither counts as a change.
  expect([form.canSave, form.changes]).toEqual([false, {}]);
  type('firstname', 'Ann Marie ');
  // The last name is changed on another device.
  act(() => void store.dispatch(setAccount({...account, lastname: 'Ray'} as never)));
  expect([form.canSave, form.changes]).toEqual([true, {firstname: 'Ann Marie'}]);

  // The first name is saved, and then changed again on another device.
  type('firstname', 'Bea');
  // The updates need separate act calls. The hook must render with "Bea" to discard the edited
  // copy, or "Cleo" would stay hidden behind it.
  for (const firstname of ['Bea', 'Cleo'])
    act(() => void store.dispatch(setAccount({...account, firstname} as never)));
  expect([form.getFieldProps('firstname').value, form.changes]).toEqual(['Cleo', {}]);
  // A single space differs from "Cleo", but it is empty once trimmed, so the form can't be saved.
  type('firstname', ' ');
  expect(form.canSave).toBe(false);
});

test('restores the draft of an interrupted form only once', () => {
  const first = open();
  type('lastname', 'Ray');
  screen.unmount();
  const {drafts} = first.getState();
  const second = open({drafts});
  // The second form has taken over the draft, and the store no longer keeps it for another one.
  expect([form.changes, second.getState().drafts.kept]).toEqual([{lastname: 'Ray'}, {}]);
});
