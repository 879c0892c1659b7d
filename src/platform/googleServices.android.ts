/**
 * Asks the native module for Google Play services, and treats an error as their absence.
 */
export async function hasGoogleServices(): Promise<boolean> {
  try {
    const {hasGms} = await import('react-native-device-info');
    // Without `await`, a rejection of `hasGms` would bypass the `catch` below.
    return await hasGms();
  } catch {
    return false;
  }
}
