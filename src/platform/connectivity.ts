import NetInfo from '@react-native-community/netinfo';

// On iOS, the library would otherwise contact an external server every minute to check the
// connection.
NetInfo.configure({reachabilityShouldRun: () => false});

/** When the app starts, the phone detects its network within this time. */
const NETWORK_DETECTION_MS = 1000;

/** Reports whether the device is connected, initially and on each change. Null means "unknown". */
export const connectivity = {
  isInitiallyOnline: false,
  onChange(listener: (isConnected: boolean | null) => void): () => void {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const unsubscribe = NetInfo.addEventListener(({type, isConnected}) => {
      clearTimeout(timer);
      // Until the phone has detected its network, the type is "unknown" and `isConnected` is false.
      // Don't report this value immediately, because the correct value usually follows soon.
      if (type !== 'unknown') listener(isConnected);
      else timer = setTimeout(() => listener(isConnected), NETWORK_DETECTION_MS);
    });
    return () => {
      clearTimeout(timer);
      unsubscribe();
    };
  },
};
