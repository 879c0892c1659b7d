import * as Updates from 'expo-updates';

/** Updates of the app's script that come over the air. */
export const updates = {
  /** Of the running update, as much as tells it from others; none for what the store installed. */
  getRunningLabel: (): string | undefined =>
    Updates.isEmbeddedLaunch ? undefined : Updates.updateId?.slice(0, 8),
  /** Fetches a newer update for the next start. */
  async fetchUpdate(): Promise<void> {
    if (!Updates.isEnabled) return;
    const {isAvailable} = await Updates.checkForUpdateAsync();
    if (isAvailable) await Updates.fetchUpdateAsync();
  },
};
