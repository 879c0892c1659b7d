import {fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {renderInApp} from '../../tests/renderInApp';
import {IntroScreen} from './IntroScreen';

const renderIntro = (auth: Partial<RootState['auth']>) =>
  renderInApp(<IntroScreen />, {
    state: {
      internetConnection: true,
      auth: {phase: 'idle', isFetching: false, error: null, ...auth},
    },
  });

test('a sign-in that has failed says so beside the way to the next', () => {
  renderIntro({error: new Error('no token')});
  expect(screen.getByText('Something went wrong.')).toBeVisible();
  expect(screen.getByRole('button', {name: 'Login'})).toBeEnabled();
});

test('a stored login waits for the network, and can be given up where the server fails', () => {
  renderIntro({phase: 'unanswered'});
  expect(screen.getByText('Internet connection lost')).toBeVisible();
  expect(screen.queryByRole('button', {name: 'Logout'})).toBeNull();
  screen.unmount();

  const {actions} = renderIntro({phase: 'serverFailing', isFetching: true});
  expect(screen.getByRole('button', {name: 'Retry'})).toBeDisabled();
  fireEvent.press(screen.getByRole('button', {name: 'Logout'}));
  expect(actions.at(-1)?.type).toBe('LOGOUT');
});
