import type {ViewStyle} from 'react-native';
import {Easing, useAnimatedStyle, withTiming} from 'react-native-reanimated';

const EASINGS = {in: Easing.in(Easing.ease), out: Easing.out(Easing.ease)};

/** Returns a style that animates the property to each new value. */
export function useAnimatedLengthStyle(
  property: 'height' | 'marginBottom',
  value: number,
  {duration, easing}: {duration: number; easing: keyof typeof EASINGS},
) {
  return useAnimatedStyle<ViewStyle>(
    () => ({[property]: withTiming(value, {duration, easing: EASINGS[easing]})}),
    [property, value, duration, easing],
  );
}
