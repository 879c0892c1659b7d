import {Linking} from 'react-native';

/** Addresses with which the system opens this app, and addresses that the app hands to it. */
export const links = {
  initial: (): Promise<string | null> => Linking.getInitialURL(),
  onIncoming(listener: (url: string) => void): () => void {
    const subscription = Linking.addEventListener('url', ({url}) => listener(url));
    return () => subscription.remove();
  },
  canOpen: (url: string): Promise<boolean> => Linking.canOpenURL(url),
  open: (url: string): Promise<void> => Linking.openURL(url).then(() => undefined),
};
