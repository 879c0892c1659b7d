import * as WebBrowser from 'expo-web-browser';

export interface AuthBrowserResult {
  type: string;
  /** Where the page was redirected to, when the sign-in page came to its end. */
  url?: string;
}

/** The in-app browser in the mode made for signing in: it shares its cookies and ends by itself. */
export const authBrowser = {
  async isAvailable(): Promise<boolean> {
    if (process.env.EXPO_OS === 'ios') return true;
    const {browserPackages} = await WebBrowser.getCustomTabsSupportingBrowsersAsync();
    return browserPackages.length > 0;
  },
  open: (url: string, redirectUrl: string): Promise<AuthBrowserResult> =>
    WebBrowser.openAuthSessionAsync(url, redirectUrl, {
      preferEphemeralSession: false,
      showTitle: false,
      enableBarCollapsing: true,
      enableDefaultShareMenuItem: false,
      showInRecents: true,
    }),
  /** Only iOS can: on Android the player goes back from it. */
  close(): void {
    if (process.env.EXPO_OS === 'ios') WebBrowser.dismissAuthSession();
  },
};
