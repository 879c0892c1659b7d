/*
 * Drives the screen through its route params, the Redux account and a REST adapter that never
 * answers, then reads the outcome from recorded actions and visible text. The first test is one
 * sequence in which each step relies on the state left by the one before.
 */
import {act, fireEvent, screen, waitFor} from '@testing-library/react-native';
import {AxiosError} from 'axios';
import {ScrollView} from 'react-native';
import {setAccount} from '#/auth/session/actions';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../tests/renderInApp';
import {VerifyEmail} from './VerifyEmailScreen';

const renderScreenWith = (params?: {verifyCode: string}) => (
  <VerifyEmail route={{key: 'a', name: 'VerifyEmail', params} as never} />
);

test('sends the code from a link once the account is loaded, even on an open screen', async () => {
  const codes: unknown[] = [];
  zelvanApi.setAdapter(async config => {
    // Record the code before throwing, so that failed attempts count too.
    codes.push(JSON.parse(config.data).code);
    throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config);
  });
  const {store, actions, rerender} = renderInApp(renderScreenWith(), {route: 'App'});
  rerender(renderScreenWith({verifyCode: '123456'}));
  // Let effects and pending promises run first, so a request sent too early would show up in the
  // check below.
  await act(async () => undefined);
  const ofType = (type: string) => () => actions.filter(action => action.type === type);
  const sent = ofType('emailVerification/verifyEmail/pending');
  const failed = ofType('emailVerification/verifyEmail/failed');
  expect(sent()).toEqual([]);

  // `submit` has returned early so far because there was no user id. `isPinReady` stayed true, so
  // the loaded id alone triggers sending.
  act(() => void store.dispatch(setAccount({guid: 'me', email: 'me@players.test'})));
  await waitFor(() => expect(sent()).toHaveLength(1));
  expect(sent()[0]?.meta).toMatchObject({request: {args: {userId: 'me'}}});
  expect(screen.getByText(/me@players\.test/)).toBeOnTheScreen();
  rerender(renderScreenWith({verifyCode: '654321'}));
  // The request gets no response, so the screen stays open and shows an error.
  await screen.findByText('Internet Connection Lost');
  await waitFor(() => expect(sent()).toHaveLength(2));
  await waitFor(() => expect(codes).toEqual(['123456', '654321']));

  // The player follows the same link again.
  await waitFor(() => expect(failed()).toHaveLength(2));
  // The params object is new although the code is the same, which runs the link effect again. An
  // unchanged code is ignored while a request is running, hence the wait for the second failure.
  rerender(renderScreenWith({verifyCode: '654321'}));
  await waitFor(() => expect(sent()).toHaveLength(3));

  // The address was verified, but the responses were lost.
  act(() => void store.dispatch(setAccount({email_verified: true})));
  await screen.findByText('Your email has been successfully verified');
});

test('scrolls to the code if large fonts push it behind the keyboard', () => {
  const scrollToEnd = jest.spyOn(ScrollView.prototype, 'scrollToEnd');
  renderInApp(renderScreenWith(), {route: 'App'});
  expect(scrollToEnd).not.toHaveBeenCalled();
  // The test renderer computes no layout, so the event is fired by hand. `fireEvent` searches
  // upwards from the field for an `onLayout` handler.
  fireEvent(screen.getByLabelText('Enter your verification code'), 'layout');
  expect(scrollToEnd).toHaveBeenCalled();
});
