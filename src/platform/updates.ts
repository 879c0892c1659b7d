import * as Updates from 'expo-updates';

/** Over-the-air updates of the app's JavaScript code. */
export const updates = {
  /**
   * Returns a short ID of the running update, or undefined if the app runs the code from the store.
   */
  getRunningLabel: (): string | undefined =>
    Updates.isEmbeddedLaunch ? undefined : Updates.updateId?.slice(0, 8),
  /** Downloads a newer update, which is used from the next start on. */
  async fetchUpdate(): Promise<void> {
    // On iPhones, `isEnabled` is also true in debug builds, where the check fails.
    if (__DEV__ || !Updates.isEnabled) return;
    const {isAvailable} = await Updates.checkForUpdateAsync();
    if (isAvailable) await Updates.fetchUpdateAsync();
  },
};
