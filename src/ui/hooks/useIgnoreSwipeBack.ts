import {useNavigation} from '@react-navigation/native';
import {useEffect} from 'react';

/**
 * Ignores the swipe to go back on iPhones. Also ignores it for the modal that contains the screen,
 * because the swipe would otherwise close the whole modal. The option `gestureEnabled: false` of
 * the screen's route doesn't prevent that.
 */
export function useIgnoreSwipeBack(isActive: boolean): void {
  const navigation = useNavigation();
  useEffect(() => {
    if (!isActive) return;
    const setIsSwipeEnabled = (gestureEnabled: boolean) => {
      navigation.setOptions({gestureEnabled});
      navigation.getParent()?.setOptions({gestureEnabled});
    };
    setIsSwipeEnabled(false);
    return () => setIsSwipeEnabled(true);
  }, [isActive, navigation]);
}
