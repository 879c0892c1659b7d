import {BackHandler} from 'react-native';

/** Android's back button and gesture; iOS has none. */
export const backButton = {
  /** Takes each press away from the screen. The one who listened last is served first. */
  onPress(listener: () => void): () => void {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      listener();
      return true;
    });
    return () => subscription.remove();
  },
};
