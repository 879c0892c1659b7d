import type {AuthBrowserResult} from './authBrowser';
import {isDesktop} from './desktop';

const CLOSED_CHECK_MS = 500;

const WINDOW_FEATURES = 'popup,width=420,height=720';

let lastPopup: Window | undefined;
/** The window of `prepareWindow`, until `open` loads a page there. */
let emptyPopup: Window | null = null;

/**
 * Opens the sign-in in a pop-up window. At the end of the sign-in, the window loads
 * login-done.html, which sends the URL with the authorization code to the app.
 */
export const authBrowser = {
  isAvailable: async (): Promise<boolean> => true,
  /**
   * Opens an empty window in which `open` will load its page. Call this right when a button is
   * pressed, because Safari blocks windows that open after a request. The returned function closes
   * the window if it is still empty.
   */
  prepareWindow(): () => void {
    const popup = window.open('', '_blank', WINDOW_FEATURES);
    emptyPopup = popup;
    return () => {
      if (emptyPopup !== popup) return;
      popup?.close();
      emptyPopup = null;
    };
  },
  async open(url: string, redirectUrl: string): Promise<AuthBrowserResult> {
    const popup = emptyPopup ?? window.open(url, 'login', WINDOW_FEATURES);
    if (!popup) throw new Error('The browser blocked the login window');
    if (popup === emptyPopup) popup.location.replace(url);
    emptyPopup = null;
    lastPopup = popup;
    return new Promise(resolve => {
      // A click on the app hides the window behind the app, which then waits for the sign-in. On
      // phones, the window is a tab, and only the player should change tabs.
      const showPopup = () => popup.focus();
      if (isDesktop) window.addEventListener('pointerup', showPopup);
      const finish = (result: AuthBrowserResult) => {
        window.removeEventListener('pointerup', showPopup);
        window.removeEventListener('message', onMessage);
        clearInterval(closedCheck);
        resolve(result);
      };
      const onMessage = ({origin, source, data}: MessageEvent) => {
        if (origin !== window.location.origin || source !== popup) return;
        if (typeof data !== 'string' || !data.startsWith(redirectUrl)) return;
        popup.close();
        finish({type: 'success', url: data});
      };
      window.addEventListener('message', onMessage);
      const closedCheck = setInterval(() => {
        if (popup.closed) finish({type: 'cancel'});
      }, CLOSED_CHECK_MS);
    });
  },
  close: (): void => lastPopup?.close(),
};
