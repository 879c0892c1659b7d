/*
 * Renders `IntroScreen` with different `auth` states and checks which message and buttons each one
 * leads to.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {renderInApp} from '../../tests/renderInApp';
import {IntroScreen} from './IntroScreen';

/**
 * Starts from an online device with no sign-in running, so each test names only what differs.
 */
const renderIntro = (auth: Partial<RootState['auth']>) =>
  renderInApp(<IntroScreen />, {
    state: {
      internetConnection: true,
      auth: {phase: 'idle', isFetching: false, error: null, ...auth},
    },
  });

test('shows an error and the "Login" button after a failed sign-in', () => {
  renderIntro({error: new Error('no token')});
  expect(screen.getByText('Something went wrong.')).toBeVisible();
  expect(screen.getByRole('button', {name: 'Login'})).toBeEnabled();
});

test('waits for the network with a stored login, and offers to log out if the server fails', () => {
  // The device counts as online here, so the offline message comes from the phase alone.
  renderIntro({phase: 'unanswered'});
  expect(screen.getByText('Internet connection lost')).toBeVisible();
  expect(screen.queryByRole('button', {name: 'Logout'})).toBeNull();
  screen.unmount();

  // With a retry already running, "Retry" is disabled, but the player can still log out.
  const {actions} = renderIntro({phase: 'serverFailing', isFetching: true});
  expect(screen.getByRole('button', {name: 'Retry'})).toBeDisabled();
  fireEvent.press(screen.getByRole('button', {name: 'Logout'}));
  expect(actions.at(-1)?.type).toBe('LOGOUT');
});
