import * as SplashScreen from 'expo-splash-screen';
import {Platform} from 'react-native';

const OPTIONS = {fade: true, duration: 250};

/**
 * On Android 12 and 13, Expo stops listening for the end of the splash screen when the player
 * leaves the app. The splash screen would then never disappear. Expo SDK 58 doesn't need this
 * workaround.
 */
const CAN_LOSE_LISTENER =
  Platform.OS === 'android' && Platform.Version >= 31 && Platform.Version <= 33;

let isHidden = false;

export const splashScreen = {
  /** Keeps the splash screen visible until `hide` is called. */
  preventAutoHide(): void {
    SplashScreen.setOptions(OPTIONS);
    SplashScreen.preventAutoHideAsync().catch(() => undefined);
  },
  hide(): void {
    // Setting the options registers the listener again.
    if (CAN_LOSE_LISTENER && !isHidden) SplashScreen.setOptions(OPTIONS);
    isHidden = true;
    SplashScreen.hide();
  },
};
