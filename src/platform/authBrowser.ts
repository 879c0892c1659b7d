import * as WebBrowser from 'expo-web-browser';

export interface AuthBrowserResult {
  type: string;
  /** The address to which the page redirected. Undefined if the player closed the page before. */
  url?: string;
}

/** A "cancel" within this time isn't from the player. It means that iOS couldn't show the page. */
const NEVER_SHOWN_MS = 500;
let openedAt = 0;

/** An in-app browser for sign-ins. It shares the phone browser's cookies, and closes by itself. */
export const authBrowser = {
  async isAvailable(): Promise<boolean> {
    if (process.env.EXPO_OS === 'ios') return true;
    const {browserPackages} = await WebBrowser.getCustomTabsSupportingBrowsersAsync();
    return browserPackages.length > 0;
  },
  async open(url: string, redirectUrl: string): Promise<AuthBrowserResult> {
    openedAt = performance.now();
    const result = await WebBrowser.openAuthSessionAsync(url, redirectUrl, {
      preferEphemeralSession: false,
      showTitle: false,
      enableBarCollapsing: true,
      enableDefaultShareMenuItem: false,
      showInRecents: true,
    });
    if (result.type === 'cancel' && performance.now() - openedAt < NEVER_SHOWN_MS) {
      throw new Error('The page was never shown');
    }
    return result;
  },
  /** Closes the page on iOS. Android doesn't support this, so the player has to go back there. */
  close(): void {
    // Otherwise `open` would throw if the app closes the page shortly after opening it.
    openedAt = 0;
    if (process.env.EXPO_OS === 'ios') WebBrowser.dismissAuthSession();
  },
};
