/*
 * Holds the screen upright or frees it again; a failure in the library rejects the returned
 * promise.
 */
import * as ScreenOrientation from 'expo-screen-orientation';

export const orientation = {
  lockPortrait: (): Promise<void> =>
    ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP),
  unlock: (): Promise<void> => ScreenOrientation.unlockAsync(),
};
