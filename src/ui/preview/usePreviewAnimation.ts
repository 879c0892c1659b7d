import {useNavigation} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {Platform, useWindowDimensions} from 'react-native';
import {Easing, useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated';
import {useGoBack} from '../header/useGoBack';

/** Only iOS lets a navigator's fade be timed. Elsewhere the preview fades in and out by itself. */
const fadesByItself = Platform.OS !== 'ios';
const MOTION = {duration: fadesByItself ? 400 : 250, easing: Easing.out(Easing.cubic)};

type Size = {width: number; height: number};

/** The small copy of a picture, and where in the window it stands. */
export type Thumbnail = Size & {uri: string; x: number; y: number};

/** The picture grows out of its thumbnail while all around it fades in, and leaves the same way. */
export function usePreviewAnimation(canvas: Size, thumbnail?: Thumbnail) {
  const navigation = useNavigation();
  // By the end of the fade another screen may lie above.
  const leave = useEffectEvent(useGoBack());
  const window = useWindowDimensions();
  const progress = useSharedValue(0);

  useEffect(() => {
    progress.set(withTiming(1, MOTION));
    let leaving: ReturnType<typeof setTimeout> | undefined;
    const stopListening = navigation.addListener('beforeRemove', event => {
      // Whatever else takes the preview away, such as a link, doesn't wait.
      if (!fadesByItself || leaving || event.data.action.type !== 'GO_BACK') return;
      event.preventDefault();
      progress.set(withTiming(0, MOTION));
      leaving = setTimeout(() => leave(), MOTION.duration);
    });
    return () => {
      stopListening();
      clearTimeout(leaving);
    };
  }, [navigation, progress]);

  // A turned phone has the thumbnail somewhere else.
  const from = window.height >= window.width ? thumbnail : undefined;
  const {width, height} = from ?? canvas;
  const x = from ? from.x + (width - window.width) / 2 : 0;
  const y = from ? from.y + (height - window.height) / 2 : 0;
  const pictureFades = fadesByItself && !from;

  const fade = useAnimatedStyle(() => ({opacity: fadesByItself ? progress.get() : 1}));
  const growth = useAnimatedStyle(() => {
    const left = 1 - progress.get();
    return {
      width: canvas.width + (width - canvas.width) * left,
      height: canvas.height + (height - canvas.height) * left,
      opacity: pictureFades ? progress.get() : 1,
      transform: [{translateX: x * left}, {translateY: y * left}],
    };
  });
  return {fade, growth};
}
