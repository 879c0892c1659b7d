/*
 * Renders the root view with an incomplete configuration, and checks that it lists only the
 * missing name and publishes no settings.
 */
import {render, screen} from '@testing-library/react-native';
import {buildSettings} from '#/platform/buildSettings';
import {InitProvider} from './InitProvider';

test('shows the names of missing settings instead of starting the app', () => {
  Object.assign(buildSettings, {ZELVAN_API_BASE_URL: 'https://api.zelvan.test', __OAUTH_URL__: ''});
  render(<InitProvider />);
  expect(screen.getByText(/lacks settings.*__OAUTH_URL__/)).toBeOnTheScreen();
  expect(screen.queryByText(/ZELVAN_API_BASE_URL/)).toBeNull();
  expect(globalThis).not.toHaveProperty('__ZELVAN_ENV__');
});
