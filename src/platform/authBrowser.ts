import * as WebBrowser from 'expo-web-browser';

export interface AuthBrowserResult {
  type: string;
  /** Where the page was redirected to, when the sign-in page came to its end. */
  url?: string;
}

/** No player closes a page so soon: iOS says "cancel" too where it had no window to show it in. */
const NEVER_SHOWN_MS = 500;
let openedAt = 0;

/** The in-app browser in the mode made for signing in: it shares its cookies and ends by itself. */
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
  /** Only iOS can: on Android the player goes back from it. */
  close(): void {
    openedAt = 0;
    if (process.env.EXPO_OS === 'ios') WebBrowser.dismissAuthSession();
  },
};
