import {useNavigation} from '@react-navigation/native';
import {useEffect} from 'react';
import {Platform} from 'react-native';
import {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated';

const FADE = {duration: 400};

/** Only iOS lets a navigator's fade be timed. Elsewhere the preview fades in and out by itself. */
const fadesByItself = Platform.OS !== 'ios';

export function usePreviewFade() {
  const navigation = useNavigation();
  const opacity = useSharedValue(fadesByItself ? 0 : 1);
  useEffect(() => {
    if (!fadesByItself) return;
    opacity.set(withTiming(1, FADE));
    let leaving: ReturnType<typeof setTimeout> | undefined;
    const stopListening = navigation.addListener('beforeRemove', event => {
      // Whatever else takes the preview away, such as a found match, doesn't wait.
      if (event.data.action.type !== 'GO_BACK') return;
      event.preventDefault();
      opacity.set(withTiming(0, FADE));
      leaving ??= setTimeout(() => navigation.dispatch(event.data.action), FADE.duration);
    });
    return () => {
      stopListening();
      clearTimeout(leaving);
    };
  }, [navigation, opacity]);
  return useAnimatedStyle(() => ({opacity: opacity.get()}));
}
