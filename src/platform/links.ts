import {Linking} from 'react-native';
import {inAppBrowser} from './inAppBrowser';
import {keyValueStorage} from './keyValueStorage';

/** If the app opens a link that it could handle itself, Android sends the link back this soon. */
const SENT_BACK_WITHIN_MS = 1000;
let lastOpened = {url: '', at: 0};

/** Stores the link that the app had already opened before it restarted itself. */
const FOLLOWED_LINK_KEY = 'followedLink';
/** If the app restarts within this time after opening a link, the link is opened again. */
const RECENTLY_FOLLOWED_MS = 10_000;
let followedAt = Number.POSITIVE_INFINITY;
let lastFollowedUrl: Promise<string | null> | undefined;

const listeners = new Set<(url: string) => void>();
/** A link that arrived while there was no listener, such as a notification's link at startup. */
let missedUrl: string | null = null;

// Subscribe at startup and never unsubscribe, because iOS discards links while nobody is listening.
Linking.addEventListener('url', ({url}) => {
  // Android has sent back a link that the app wanted to open elsewhere, so show it in the browser.
  if (url === lastOpened.url && Date.now() < lastOpened.at + SENT_BACK_WITHIN_MS) {
    inAppBrowser.open(url).catch(() => undefined);
  } else if (listeners.size) {
    for (const listener of listeners) listener(url);
  } else {
    missedUrl = url;
  }
});

async function takeFollowedUrl(): Promise<string | null> {
  const url = await keyValueStorage.get(FOLLOWED_LINK_KEY);
  if (url) await keyValueStorage.remove(FOLLOWED_LINK_KEY);
  return url;
}

/** Receives the links with which the system opens this app, and opens links in other apps. */
export const links = {
  /** Returns the link that started the app, or null if that link was opened before a restart. */
  async getInitialUrl(): Promise<string | null> {
    lastFollowedUrl ??= takeFollowedUrl();
    const [url, followedUrl] = await Promise.all([Linking.getInitialURL(), lastFollowedUrl]);
    return missedUrl ?? (url === followedUrl ? null : url);
  },
  /** Must be true while a link can't be opened yet, so that a restart doesn't lose the link. */
  setHasPendingLink(isPending: boolean): void {
    followedAt = isPending ? Number.POSITIVE_INFINITY : Date.now();
  },
  /** Remembers a link that was already opened, because the system reports it again afterwards. */
  async prepareRestart(): Promise<void> {
    const [url, followedUrl] = await Promise.all([Linking.getInitialURL(), lastFollowedUrl]);
    if (!url) return;
    const wasHandled = url === followedUrl || Date.now() > followedAt + RECENTLY_FOLLOWED_MS;
    if (wasHandled) await keyValueStorage.set(FOLLOWED_LINK_KEY, url);
  },
  onUrl(listener: (url: string) => void): () => void {
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (listeners.size) return;
      // The root view was unmounted. Ignore the initial link from now on, because iOS would report
      // it to the next root view again.
      missedUrl = null;
      if (process.env.EXPO_OS === 'ios') lastFollowedUrl = Linking.getInitialURL();
    };
  },
  /** For e-mail and phone links, Android always reports false, although it can open them. */
  canOpen: async (url: string): Promise<boolean> =>
    /^(mailto|tel):/i.test(url) || Linking.canOpenURL(url),
  async open(url: string): Promise<void> {
    lastOpened = {url, at: Date.now()};
    await Linking.openURL(url);
  },
  /** Opens this app's page in the system settings. */
  openSettings: (): Promise<void> => Linking.openSettings(),
};
