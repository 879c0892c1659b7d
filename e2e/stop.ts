/**
 * Kills whatever the global `startedApp` holds, or does nothing if it is unset.
 */
export default async function stop(): Promise<void> {
  globalThis.startedApp?.kill();
}
