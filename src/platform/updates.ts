import * as Updates from 'expo-updates';

/** Updates of the app's script that come over the air. */
export const updates = {
  /** The label of the running update; none while the app runs what the store installed. */
  runningLabel: (): string | undefined =>
    Updates.isEmbeddedLaunch ? undefined : (Updates.updateId ?? undefined),
  /** Fetches a newer update for the next start. */
  async synchronise(): Promise<void> {
    if (!Updates.isEnabled) return;
    const {isAvailable} = await Updates.checkForUpdateAsync();
    if (isAvailable) await Updates.fetchUpdateAsync();
  },
};
