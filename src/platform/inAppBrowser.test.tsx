/*
 * Checks that a failure to close the previous page doesn't keep `open` from showing the new one.
 */
import * as WebBrowser from 'expo-web-browser';
import {inAppBrowser} from './inAppBrowser';

// The other exports stay real, because `open` also reads `WebBrowserPresentationStyle` from this
// module.
jest.mock('expo-web-browser', () => ({
  ...jest.requireActual('expo-web-browser'),
  dismissBrowser: jest.fn(),
  openBrowserAsync: jest.fn(),
}));

test('opens a page although there is no previous page to close', async () => {
  jest.mocked(WebBrowser.dismissBrowser).mockRejectedValue(new Error('No page is open'));
  await inAppBrowser.open('https://zelvan.test/shop');
  expect(WebBrowser.openBrowserAsync).toHaveBeenCalledWith(
    'https://zelvan.test/shop',
    expect.anything(),
  );
});
