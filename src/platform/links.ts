import {Linking} from 'react-native';
import {inAppBrowser} from './inAppBrowser';

const BOUNCE_MS = 1000;
let opened = {url: '', at: 0};

/** Addresses with which the system opens this app, and addresses that the app hands to it. */
export const links = {
  initial: (): Promise<string | null> => Linking.getInitialURL(),
  onIncoming(listener: (url: string) => void): () => void {
    const subscription = Linking.addEventListener('url', ({url}) => {
      // Android hands back what it opens in this app: that is meant for the browser.
      if (url === opened.url && Date.now() < opened.at + BOUNCE_MS) {
        inAppBrowser.open(url).catch(() => undefined);
      } else {
        listener(url);
      }
    });
    return () => subscription.remove();
  },
  /** Android keeps quiet about apps for mails and calls, and opens them all the same. */
  canOpen: async (url: string): Promise<boolean> =>
    /^(mailto|tel):/i.test(url) || Linking.canOpenURL(url),
  async open(url: string): Promise<void> {
    opened = {url, at: Date.now()};
    await Linking.openURL(url);
  },
  /** This app's page in the system's settings. */
  openSettings: (): Promise<void> => Linking.openSettings(),
};
