import {useNavigation} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {Platform, useWindowDimensions} from 'react-native';
import {Easing, useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated';
import {useGoBack} from '../header/useGoBack';

/** Only iOS lets a navigator's fade be timed. Elsewhere the preview fades in and out by itself. */
const shouldAnimateFade = Platform.OS !== 'ios';
const ANIMATION = {duration: shouldAnimateFade ? 400 : 250, easing: Easing.out(Easing.cubic)};

type Size = {width: number; height: number};

/** The small copy of a picture, and where in the window it stands. */
export type Thumbnail = Size & {uri: string; x: number; y: number};

/** The picture grows out of its thumbnail while all around it fades in, and leaves the same way. */
export function usePreviewAnimation(canvas: Size, thumbnail?: Thumbnail) {
  const navigation = useNavigation();
  // By the end of the fade another screen may lie above.
  const closePreview = useEffectEvent(useGoBack());
  const window = useWindowDimensions();
  const progress = useSharedValue(0);

  useEffect(() => {
    progress.set(withTiming(1, ANIMATION));
    let closeTimer: ReturnType<typeof setTimeout> | undefined;
    const stopListening = navigation.addListener('beforeRemove', event => {
      // Whatever else takes the preview away, such as a link, doesn't wait.
      if (!shouldAnimateFade || closeTimer || event.data.action.type !== 'GO_BACK') return;
      event.preventDefault();
      progress.set(withTiming(0, ANIMATION));
      closeTimer = setTimeout(() => closePreview(), ANIMATION.duration);
    });
    return () => {
      stopListening();
      clearTimeout(closeTimer);
    };
  }, [navigation, progress]);

  // A turned phone has the thumbnail somewhere else.
  const visibleThumbnail = window.height >= window.width ? thumbnail : undefined;
  const {width, height} = visibleThumbnail ?? canvas;
  const x = visibleThumbnail ? visibleThumbnail.x + (width - window.width) / 2 : 0;
  const y = visibleThumbnail ? visibleThumbnail.y + (height - window.height) / 2 : 0;
  const shouldFadePicture = shouldAnimateFade && !visibleThumbnail;

  const fadeStyle = useAnimatedStyle(() => ({opacity: shouldAnimateFade ? progress.get() : 1}));
  const pictureStyle = useAnimatedStyle(() => {
    const remaining = 1 - progress.get();
    return {
      width: canvas.width + (width - canvas.width) * remaining,
      height: canvas.height + (height - canvas.height) * remaining,
      opacity: shouldFadePicture ? progress.get() : 1,
      transform: [{translateX: x * remaining}, {translateY: y * remaining}],
    };
  });
  return {fadeStyle, pictureStyle};
}
