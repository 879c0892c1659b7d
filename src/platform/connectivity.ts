import NetInfo from '@react-native-community/netinfo';

// By itself it asks an outside server every minute, on iPhones, whether the internet is in reach.
NetInfo.configure({reachabilityShouldRun: () => false});

/** Longer than a phone looks for its network when the app starts. */
const NETWORK_DETECTION_MS = 1000;

/** Reports whether the device is connected, at once and at every change; null is "not known yet". */
export const connectivity = {
  isInitiallyOnline: false,
  onChange(listener: (isConnected: boolean | null) => void): () => void {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const unsubscribe = NetInfo.addEventListener(({type, isConnected}) => {
      clearTimeout(timer);
      // Asked before it has looked, a phone says "not connected", of an unknown network.
      if (type !== 'unknown') listener(isConnected);
      else timer = setTimeout(() => listener(isConnected), NETWORK_DETECTION_MS);
    });
    return () => {
      clearTimeout(timer);
      unsubscribe();
    };
  },
};
