import * as Device from 'expo-device';
import * as WebBrowser from 'expo-web-browser';

const {PAGE_SHEET, POPOVER} = WebBrowser.WebBrowserPresentationStyle;

/** Named outright, since Android would open a page that the app has a screen for in the app. */
async function getBrowserPackage(): Promise<string | undefined> {
  if (process.env.EXPO_OS !== 'android') return undefined;
  return (await WebBrowser.getCustomTabsSupportingBrowsersAsync()).preferredBrowserPackage;
}

async function close(): Promise<void> {
  try {
    await WebBrowser.dismissBrowser();
  } catch {
    // On iOS: no page was open.
  }
}

/** Shows pages of the web above the app, with a way back into it. */
export const inAppBrowser = {
  /** Takes the place of a page that is open. */
  async open(url: string): Promise<void> {
    await close();
    const isTablet = Device.deviceType === Device.DeviceType.TABLET;
    await WebBrowser.openBrowserAsync(url, {
      presentationStyle: isTablet ? PAGE_SHEET : POPOVER,
      showTitle: false,
      // Android's address bar makes room as the page scrolls; that of iOS stays.
      enableBarCollapsing: process.env.EXPO_OS === 'android',
      enableDefaultShareMenuItem: false,
      showInRecents: true,
      browserPackage: await getBrowserPackage(),
    });
  },
  /** Only iOS can: on Android the player goes back from it. */
  close,
};
