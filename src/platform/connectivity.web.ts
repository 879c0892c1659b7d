// Node has no `navigator.onLine`, so the app always counts as connected in tests.
const isOnline = (): boolean => globalThis.navigator?.onLine ?? true;

/** Whether the app comes from this computer, as with `npm start`. */
const isLocal = (): boolean => globalThis.location?.hostname === 'localhost';

/**
 * Whether the app can reach its server. A computer without a network is offline, but still reaches
 * the servers of `npm start`, which run on the same computer.
 */
async function isConnected(): Promise<boolean> {
  if (!isOnline() && isLocal()) {
    const isReachable = await fetch('/', {method: 'HEAD', cache: 'no-store'}).then(
      () => true,
      () => false,
    );
    if (isReachable) return true;
  }
  return isOnline();
}

export const connectivity = {
  isInitiallyOnline: isOnline(),
  onChange(listener: (isConnected: boolean | null) => void): () => void {
    let isSubscribed = true;
    const report = async () => {
      const state = await isConnected();
      if (isSubscribed) listener(state);
    };
    const timer = setTimeout(report);
    globalThis.window?.addEventListener?.('online', report);
    globalThis.window?.addEventListener?.('offline', report);
    return () => {
      isSubscribed = false;
      clearTimeout(timer);
      globalThis.window?.removeEventListener?.('online', report);
      globalThis.window?.removeEventListener?.('offline', report);
    };
  },
};
