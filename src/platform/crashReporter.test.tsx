import * as Sentry from '@sentry/react-native';

jest.mock('@sentry/react-native', () => ({
  init: jest.fn(),
  reactNativeTracingIntegration: jest.fn(),
  reactNavigationIntegration: jest.fn(),
}));

test('removes requested URLs from crash reports', () => {
  const {crashReporter} = jest.requireActual('./crashReporter');
  crashReporter.start({dsn: 'a-project', release: '1'});
  const [options] = jest.mocked(Sentry.init).mock.calls[0] ?? [];
  const step = {category: 'navigation'};
  const call = {category: 'http', data: {url: 'https://api.zelvan.test/invite/secret'}};
  expect(options?.beforeBreadcrumb?.(step)).toBe(step);
  expect(options?.beforeBreadcrumb?.(call)).toBeNull();
  const report = {type: undefined, breadcrumbs: [call, step]};
  expect(options?.beforeSend?.(report, {})).toEqual({breadcrumbs: [step]});
});
