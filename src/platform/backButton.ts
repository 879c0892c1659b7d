import {BackHandler} from 'react-native';

/** Android's back button and back gesture. Listeners are never called on iOS. */
export const backButton = {
  /**
   * Calls the listener instead of closing the current screen. Only the latest listener is called.
   * With `ignoresEscape`, the Escape key of a desktop doesn't call the listener.
   */
  onPress(listener: () => void, _options?: {ignoresEscape?: boolean}): () => void {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      listener();
      return true;
    });
    return () => subscription.remove();
  },
  /** Like `onPress`, but only for the Escape key of browsers. Does nothing on phones. */
  onEscape(_listener: () => void): () => void {
    return () => undefined;
  },
  /**
   * Lets the browser's Back button call `goBack` if there is no listener. If `goBack` returns
   * false, the browser leaves the app. Does nothing on phones, where React Navigation listens to the
   * back button by itself.
   */
  handleBrowserBack(_goBack: () => boolean): void {},
};
