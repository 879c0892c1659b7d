jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock('#/platform/productAnalytics', () => require('#/platform/productAnalytics.web'));
// Lists render only as many rows as fit on the screen, so they need a size. Tests don't calculate
// any layout.
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => {
  const measure = (height: number) => () => ({x: 0, y: 0, width: 400, height});
  return {
    ...jest.requireActual('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
    measureParentSize: measure(900),
    measureFirstChildLayout: measure(900),
    measureItemLayout: measure(100),
  };
});
jest.mock('react-native-webview', () => ({WebView: require('react-native').View}));
// The SDK of the crash reporter would keep Jest from exiting.
jest.mock('#/platform/crashReporter', () => require('#/platform/crashReporter.web'));

// The library waits for one second by default, which is too short on a busy machine. Runs of a
// whole suite need even more time, because many modules must be compiled first.
require('@testing-library/react-native/build/config').configure({
  asyncUtilTimeout: process.env.SUITE ? 60_000 : 10_000,
});

// Modules with an API client need a URL when they load.
process.env.ZELVAN_API_BASE_URL = 'http://nowhere.test';
process.env.__XMPP_REST_HOST__ = 'http://nowhere.test';
process.env.APP_ZELVAN_OPEN_API_BASE_URL = 'http://nowhere.test';
