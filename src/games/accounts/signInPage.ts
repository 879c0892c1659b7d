import {getSetting} from '#/core/config/settings';
import {openExternalUrl} from '#/core/externalUrls';
import logger from '#/core/log/logger';
import {appState} from '#/platform/appState';
import {authBrowser} from '#/platform/authBrowser';
import {links} from '#/platform/links';
import {APP_SCHEME} from './parseSignInReply';

/** A platform's sign-in page. After the sign-in, the page replies by opening a URL of the app. */
export interface SignInPage {
  /**
   * Must be called when the player presses a button and the page's URL isn't known yet. Otherwise
   * Safari would block the page. If the page won't be opened, call the returned function.
   */
  prepare(): () => void;
  /** Opens the page and waits until the player returns. Resolves with the reply's URL, if any. */
  open(url: string): Promise<string | undefined>;
  close(): void;
  /** Listens for URLs that open the app, because the page's reply can also arrive that way. */
  onUrl(listener: (url: string) => void): () => void;
}

const waitForAppReturn = () =>
  new Promise<void>(resolve => {
    const unsubscribe = appState.onChange(state => {
      if (state !== 'active') return;
      unsubscribe();
      resolve();
    });
  });

/** The page on which players sign in to a gaming platform, such as Steam. */
export const signInPage: SignInPage = {
  prepare: authBrowser.prepareWindow,
  async open(url) {
    if (!/^https?:\/\//i.test(url)) return undefined;
    if (process.env.EXPO_OS === 'web') {
      // Browsers can't open the app's URL scheme, so the page must redirect to the URL that is also
      // used for the app's login.
      const returnTo = getSetting('__OAUTH_WEB_REDIRECT_URL__');
      const page = new URL(url);
      page.searchParams.set('return_to', returnTo);
      return (await authBrowser.open(page.href, returnTo)).url;
    }
    try {
      if (await authBrowser.isAvailable())
        return (await authBrowser.open(url, `${APP_SCHEME}:`)).url;
    } catch (error) {
      logger.warn(error);
    }
    // Without an in-app browser, use the phone's browser. The reply then arrives in `onUrl`.
    if (await openExternalUrl(url)) await waitForAppReturn();
    return undefined;
  },
  close: () => authBrowser.close(),
  onUrl: links.onUrl,
};
