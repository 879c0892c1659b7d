import * as SplashScreen from 'expo-splash-screen';

export const splashScreen = {
  /** Keeps the launch picture until the app knows what to show. */
  preventAutoHide(): void {
    SplashScreen.setOptions({fade: true, duration: 250});
    SplashScreen.preventAutoHideAsync().catch(() => undefined);
  },
  hide: (): void => SplashScreen.hide(),
};
