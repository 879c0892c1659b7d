import NetInfo from '@react-native-community/netinfo';

// By itself it asks an outside server every minute, on iPhones, whether the internet is in reach.
NetInfo.configure({reachabilityShouldRun: () => false});

/** Reports whether the device is connected, at once and at every change; null is "not known yet". */
export const connectivity = {
  isInitiallyOnline: false,
  onReport: (listener: (isConnected: boolean | null) => void): (() => void) =>
    NetInfo.addEventListener(state => listener(state.isConnected)),
};
