import {useEffect} from 'react';
import type {ImageStyle, StyleProp} from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import {appIcons} from '#/ui/media/appIcons';

/** The icon rotates even if motion is reduced, because it shows that the app is still waiting. */
const ROTATION = {duration: 1000, easing: Easing.linear, reduceMotion: ReduceMotion.Never};
const REPEAT_FOREVER = -1;

/** A rotating icon that is shown while the page waits for other players. */
export function LoadingSpinner({style}: {style?: StyleProp<ImageStyle>}) {
  const degrees = useSharedValue(0);
  useEffect(() => {
    degrees.set(
      withRepeat(
        withTiming(-360, ROTATION),
        REPEAT_FOREVER,
        false,
        undefined,
        ROTATION.reduceMotion,
      ),
    );
    return () => cancelAnimation(degrees);
  }, [degrees]);
  const rotationStyle = useAnimatedStyle(() => ({transform: [{rotate: `${degrees.get()}deg`}]}));
  return <Animated.Image source={appIcons.icon_queue} style={[style, rotationStyle]} />;
}
