import {Linking} from 'react-native';
import {inAppBrowser} from './inAppBrowser';
import {keyValueStorage} from './keyValueStorage';

/**
 * When the app opens a link to our website in the browser, Android sometimes sends the link
 * straight back to the app. A link that arrives within this time counts as sent back.
 */
const SENT_BACK_WITHIN_MS = 1000;
let lastOpened = {url: '', at: 0};

// After the app has restarted itself, the phone reports the initial link again, i.e. the link that
// originally started the app. This link is ignored if its screen was opened more than 10 seconds
// before the restart. Otherwise the player has hardly seen the screen, so the app opens the link
// again.
const IGNORED_LINK_KEY = 'followedLink';
const HARDLY_SEEN_MS = 10_000;
/**
 * When the screen of the last link was opened. Infinity means that this screen still has to be
 * opened.
 */
let linkShownAt = Number.POSITIVE_INFINITY;
/** The link that `getInitialUrl` must ignore, or null if there is none. */
let ignoredInitialUrl: Promise<string | null> | undefined;

const listeners = new Set<(url: string) => void>();
/** A link that arrived while there was no listener, such as a notification's link at startup. */
let missedUrl: string | null = null;

// Subscribe at startup and never unsubscribe, because iOS discards links while nobody is listening.
Linking.addEventListener('url', ({url}) => {
  const isSentBack = url === lastOpened.url && Date.now() < lastOpened.at + SENT_BACK_WITHIN_MS;
  if (isSentBack) {
    // The app opened this link in the browser, but Android sent the link back. Open it in the
    // in-app browser, which doesn't send links back.
    inAppBrowser.open(url).catch(() => undefined);
  } else if (listeners.size) {
    for (const listener of listeners) listener(url);
  } else {
    missedUrl = url;
  }
});

/** Returns the link that `prepareRestart` has stored, and removes it from the storage. */
async function takeIgnoredUrl(): Promise<string | null> {
  const url = await keyValueStorage.get(IGNORED_LINK_KEY);
  if (url) await keyValueStorage.remove(IGNORED_LINK_KEY);
  return url;
}

/** Receives the links with which the system opens this app, and opens links in other apps. */
export const links = {
  /**
   * Returns the link that started the app, or null if there is none. Ignores the link if the player
   * already saw its screen before the app restarted itself.
   */
  async getInitialUrl(): Promise<string | null> {
    ignoredInitialUrl ??= takeIgnoredUrl();
    const [initialUrl, ignoredUrl] = await Promise.all([
      Linking.getInitialURL(),
      ignoredInitialUrl,
    ]);
    return missedUrl ?? (initialUrl === ignoredUrl ? null : initialUrl);
  },
  /**
   * Call this with true when a link has to wait, e.g. until the player has signed in. Call it with
   * false when no link is waiting any more. If the app restarts itself while a link is waiting, the
   * link is opened after the restart.
   */
  setHasPendingLink(isPending: boolean): void {
    linkShownAt = isPending ? Number.POSITIVE_INFINITY : Date.now();
  },
  /**
   * Call this before the app restarts itself. Otherwise the link that originally started the app
   * could be opened a second time.
   */
  async prepareRestart(): Promise<void> {
    const [initialUrl, ignoredUrl] = await Promise.all([
      Linking.getInitialURL(),
      ignoredInitialUrl,
    ]);
    if (!initialUrl) return;
    const wasSeen = initialUrl === ignoredUrl || Date.now() > linkShownAt + HARDLY_SEEN_MS;
    if (wasSeen) await keyValueStorage.set(IGNORED_LINK_KEY, initialUrl);
  },
  onUrl(listener: (url: string) => void): () => void {
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (listeners.size) return;
      // The root view was unmounted. Ignore the initial link from now on, because iOS would report
      // it to the next root view again.
      missedUrl = null;
      if (process.env.EXPO_OS === 'ios') ignoredInitialUrl = Linking.getInitialURL();
    };
  },
  /**
   * Returns whether an app can open the link. Always true for e-mail and phone links, because
   * Android wrongly reports that no app can open them. Android also only recognizes lowercase
   * schemes, but keyboards capitalize the first letter of "https" at the start of a message.
   */
  canOpen: async (url: string): Promise<boolean> =>
    /^(mailto|tel):/i.test(url) ||
    Linking.canOpenURL(url.replace(/^[^:]+/, scheme => scheme.toLowerCase())),
  async open(url: string): Promise<void> {
    lastOpened = {url, at: Date.now()};
    await Linking.openURL(url);
  },
  /** Opens this app's page in the system settings. */
  openSettings: (): Promise<void> => Linking.openSettings(),
};
