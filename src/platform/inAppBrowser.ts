import * as WebBrowser from 'expo-web-browser';

/**
 * Returns the browser app that must open a page on Android. If the app didn't name a browser,
 * Android would open pages of our website in this app, and Steam's sign-in in Steam's own app.
 */
export async function getBrowserPackage(): Promise<string | undefined> {
  if (process.env.EXPO_OS !== 'android') return undefined;
  return (await WebBrowser.getCustomTabsSupportingBrowsersAsync()).preferredBrowserPackage;
}

async function close(): Promise<void> {
  try {
    await WebBrowser.dismissBrowser();
  } catch {
    // Ignore this error, which iOS throws if no page is open.
  }
}

/** Shows web pages in a browser window on top of the app. */
export const inAppBrowser = {
  /**
   * Closes the previous page if it is still open, and then opens the new page. If a request returns
   * the URL, pass a promise. Otherwise Safari would block the page's window.
   */
  async open(urlOrPromise: string | Promise<string>): Promise<void> {
    const url = await urlOrPromise;
    await close();
    await WebBrowser.openBrowserAsync(url, {
      // A popover would crash iPhones with a wide screen.
      presentationStyle: WebBrowser.WebBrowserPresentationStyle.PAGE_SHEET,
      showTitle: false,
      enableBarCollapsing: process.env.EXPO_OS === 'android',
      enableDefaultShareMenuItem: false,
      showInRecents: true,
      browserPackage: await getBrowserPackage(),
    });
  },
  /** Closes the page on iOS. On Android, only the player can close the page. */
  close,
};
