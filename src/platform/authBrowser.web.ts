import type {AuthBrowserResult} from './authBrowser';

const CLOSED_CHECK_MS = 500;

let lastPopup: Window | undefined;

/**
 * Opens the sign-in in a pop-up window. At the end of the sign-in, the window loads
 * login-done.html, which sends the URL with the authorization code to the app.
 */
export const authBrowser = {
  isAvailable: async (): Promise<boolean> => true,
  async open(url: string, redirectUrl: string): Promise<AuthBrowserResult> {
    const popup = window.open(url, 'login', 'popup,width=420,height=720');
    if (!popup) throw new Error('The browser blocked the login window');
    lastPopup = popup;
    return new Promise(resolve => {
      const finish = (result: AuthBrowserResult) => {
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
