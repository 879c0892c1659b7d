import * as WebBrowser from 'expo-web-browser';

export interface AuthBrowserResult {
  type: string;
  /** The address to which the page redirected. Undefined if the player closed the page instead. */
  url?: string;
}

/** If iOS reports "cancel" this soon, the player hasn't closed the page. iOS couldn't show it. */
const NEVER_SHOWN_MS = 500;
let openedAt = 0;

/**
 * An in-app browser for sign-ins. It shares the cookies of the phone's browser and closes itself
 * after the sign-in.
 */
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
  /** Closes the page on iOS. On Android, only the player can close the page. */
  close(): void {
    // If the app closes the page soon after opening it, `open` must not throw the error for a page
    // that iOS couldn't show.
    openedAt = 0;
    if (process.env.EXPO_OS === 'ios') WebBrowser.dismissAuthSession();
  },
};
