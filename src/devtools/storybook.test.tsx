/*
 * Registers one route and checks that its screen heads the catalogue, that
 * `NotificationPermissions`, which isn't registered here, is absent, and that the demos are listed
 * as well.
 */
import {screen} from '@testing-library/react-native';
import {registerRoutes} from '#/navigation/routes/registry';
import {renderInApp} from '../../tests/renderInApp';
import {StorybookNavigator} from './StorybookNavigator';

test('the catalogue begins with those screens of the app that there are', () => {
  registerRoutes(['AcceptInvite']);
  renderInApp(<StorybookNavigator />);
  expect(screen.getAllByRole('button')[0]).toHaveTextContent('InviteAcceptanceScreen');
  expect(screen.queryByText('NotificationPermissions')).toBeNull();
  expect(screen.getByRole('button', {name: 'Buttons'})).toBeTruthy();
});
