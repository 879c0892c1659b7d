import {render, screen} from '@testing-library/react-native';
import {buildSettings} from '#/platform/buildSettings';
import {InitProvider} from './InitProvider';

test('a build without a setting that it needs names it, and starts nothing', () => {
  Object.assign(buildSettings, {ZELVAN_API_BASE_URL: 'https://api.zelvan.test', __OAUTH_URL__: ''});
  render(<InitProvider />);
  expect(screen.getByText(/lacks settings.*__OAUTH_URL__/)).toBeOnTheScreen();
  expect(screen.queryByText(/ZELVAN_API_BASE_URL/)).toBeNull();
  expect(globalThis).not.toHaveProperty('__ZELVAN_ENV__');
});
