jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock('#/platform/productAnalytics', () => require('#/platform/productAnalytics.web'));
// Lists draw as much as a window holds that nobody has laid out.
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
// The SDK keeps Jest from ending.
jest.mock('#/platform/crashReporter', () => require('#/platform/crashReporter.web'));

// One second, the library's limit for a wait, is soon over on a busy machine. A run of a whole suite
// has more patience yet: there, much is still to be translated.
require('@testing-library/react-native/build/config').configure({
  asyncUtilTimeout: process.env.SUITE ? 60_000 : 10_000,
});

// Modules that hold a client want its address when they load.
process.env.ZELVAN_API_BASE_URL = 'http://nowhere.test';
process.env.__XMPP_REST_HOST__ = 'http://nowhere.test';
process.env.APP_ZELVAN_OPEN_API_BASE_URL = 'http://nowhere.test';
