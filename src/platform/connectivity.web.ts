// Node has no `navigator.onLine`, so the app always counts as connected in tests.
const isOnline = (): boolean => globalThis.navigator?.onLine ?? true;

export const connectivity = {
  isInitiallyOnline: isOnline(),
  onChange(listener: (isConnected: boolean | null) => void): () => void {
    const report = () => listener(isOnline());
    const timer = setTimeout(report);
    globalThis.window?.addEventListener?.('online', report);
    globalThis.window?.addEventListener?.('offline', report);
    return () => {
      clearTimeout(timer);
      globalThis.window?.removeEventListener?.('online', report);
      globalThis.window?.removeEventListener?.('offline', report);
    };
  },
};
