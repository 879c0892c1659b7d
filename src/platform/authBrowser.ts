import * as WebBrowser from 'expo-web-browser';
import {getBrowserPackage} from './inAppBrowser';

export interface AuthBrowserResult {
  type: string;
  /** The URL to which the page redirected. Undefined if the player closed the page instead. */
  url?: string;
}

/**
 * If iOS reports "cancel" within this time, it couldn't show the page, because no player closes a
 * page so fast.
 */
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
  /** Does nothing, because only browsers restrict when a window can open. */
  prepareWindow(): () => void {
    return () => {};
  },
  async open(url: string, redirectUrl: string): Promise<AuthBrowserResult> {
    openedAt = performance.now();
    const result = await WebBrowser.openAuthSessionAsync(url, redirectUrl, {
      preferEphemeralSession: false,
      showTitle: false,
      enableBarCollapsing: true,
      enableDefaultShareMenuItem: false,
      showInRecents: true,
      browserPackage: await getBrowserPackage(),
    });
    if (result.type === 'cancel' && performance.now() - openedAt < NEVER_SHOWN_MS) {
      throw new Error('The page was never shown');
    }
    return result;
  },
  /** Closes the page on iOS. On Android, only the player can close the page. */
  close(): void {
    // Without this reset, `open` would throw "The page was never shown" if the app closes the page
    // soon after opening it.
    openedAt = 0;
    if (process.env.EXPO_OS === 'ios') WebBrowser.dismissAuthSession();
  },
};
