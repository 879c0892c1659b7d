import * as SplashScreen from 'expo-splash-screen';
import {Platform} from 'react-native';

const OPTIONS = {fade: true, duration: 250};

/**
 * Whether Expo forgets to remove the splash screen if the player leaves the app before `hide` is
 * called. This affects Android 12 and 13 until Expo SDK 58.
 */
const CAN_KEEP_SPLASH_SCREEN =
  Platform.OS === 'android' && Platform.Version >= 31 && Platform.Version <= 33;

let isHidden = false;

export const splashScreen = {
  /** Keeps the splash screen visible until `hide` is called. */
  preventAutoHide(): void {
    SplashScreen.setOptions(OPTIONS);
    SplashScreen.preventAutoHideAsync().catch(() => undefined);
  },
  hide(): void {
    // Setting the options also registers the listener that removes the splash screen.
    if (CAN_KEEP_SPLASH_SCREEN && !isHidden) SplashScreen.setOptions(OPTIONS);
    isHidden = true;
    SplashScreen.hide();
  },
};
