import * as SplashScreen from 'expo-splash-screen';

export const splashScreen = {
  /** Keeps the splash screen visible until `hide` is called. */
  preventAutoHide(): void {
    SplashScreen.setOptions({fade: true, duration: 250});
    SplashScreen.preventAutoHideAsync().catch(() => undefined);
  },
  hide: (): void => SplashScreen.hide(),
};
