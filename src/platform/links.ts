import {Linking} from 'react-native';
import {inAppBrowser} from './inAppBrowser';
import {keyValueStorage} from './keyValueStorage';

const BOUNCE_MS = 1000;
let lastOpened = {url: '', at: 0};

/** The link that the player had followed before the app restarted itself. */
const FOLLOWED_LINK_KEY = 'followedLink';
/** A restart so soon after a link has opened a screen would take that screen away. */
const RECENTLY_FOLLOWED_MS = 10_000;
let followedAt = Number.POSITIVE_INFINITY;
let lastFollowedUrl: Promise<string | null> | undefined;

const listeners = new Set<(url: string) => void>();
/** What has come while nobody listened, such as the page of a campaign's push that starts the app. */
let missedUrl: string | null = null;

// From the start on, and for good: iOS drops what comes while no script listens.
Linking.addEventListener('url', ({url}) => {
  // Android hands back what it opens in this app: that is meant for the browser.
  if (url === lastOpened.url && Date.now() < lastOpened.at + BOUNCE_MS) {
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

/** Addresses with which the system opens this app, and addresses that the app hands to it. */
export const links = {
  /** The one that has opened the app. */
  async getInitialUrl(): Promise<string | null> {
    lastFollowedUrl ??= takeFollowedUrl();
    const [url, followed] = await Promise.all([Linking.getInitialURL(), lastFollowedUrl]);
    return missedUrl ?? (url === followed ? null : url);
  },
  /** Whether a link still has to be followed. */
  setHasPendingLink(isWaiting: boolean): void {
    followedAt = isWaiting ? Number.POSITIVE_INFINITY : Date.now();
  },
  /** The system tells a restarted app of the same link again. */
  async prepareRestart(): Promise<void> {
    const [url, followed] = await Promise.all([Linking.getInitialURL(), lastFollowedUrl]);
    if (!url) return;
    const isOld = url === followed || Date.now() > followedAt + RECENTLY_FOLLOWED_MS;
    if (isOld) await keyValueStorage.set(FOLLOWED_LINK_KEY, url);
  },
  onUrl(listener: (url: string) => void): () => void {
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (listeners.size) return;
      // The root has gone. iOS would tell the next one, too, of the link that has started the script.
      missedUrl = null;
      if (process.env.EXPO_OS === 'ios') lastFollowedUrl = Linking.getInitialURL();
    };
  },
  /** Android keeps quiet about apps for mails and calls, and opens them all the same. */
  canOpen: async (url: string): Promise<boolean> =>
    /^(mailto|tel):/i.test(url) || Linking.canOpenURL(url),
  async open(url: string): Promise<void> {
    lastOpened = {url, at: Date.now()};
    await Linking.openURL(url);
  },
  /** This app's page in the system's settings. */
  openSettings: (): Promise<void> => Linking.openSettings(),
};
