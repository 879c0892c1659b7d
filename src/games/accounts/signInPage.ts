import {getSetting} from '#/core/config/settings';
import {openExternalUrl} from '#/core/externalUrls';
import logger from '#/core/log/logger';
import {appState} from '#/platform/appState';
import {authBrowser} from '#/platform/authBrowser';
import {links} from '#/platform/links';
import {APP_SCHEME} from './parseSignInReply';

export interface SignInPage {
  /** Resolves when the player is no longer known to be on it, with its reply if it gave one. */
  open(url: string): Promise<string | undefined>;
  close(): void;
  /** The system may bring the reply too, or instead. */
  onUrl(listener: (url: string) => void): () => void;
}

/** Resolves when the player comes back to the app. */
const waitForAppReturn = () =>
  new Promise<void>(resolve => {
    const unsubscribe = appState.onChange(state => {
      if (state !== 'active') return;
      unsubscribe();
      resolve();
    });
  });

/** The page on which a player signs in to a gaming platform. */
export const signInPage: SignInPage = {
  async open(url) {
    if (!/^https?:\/\//i.test(url)) return undefined;
    if (process.env.EXPO_OS === 'web') {
      // No browser opens the app's scheme: the page is told to return to where the login does.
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
    // The phone's own browser does as well: the reply comes as a link.
    if (await openExternalUrl(url)) await waitForAppReturn();
    return undefined;
  },
  close: () => authBrowser.close(),
  onUrl: links.onUrl,
};
