import {useNavigation} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {Platform, useWindowDimensions} from 'react-native';
import {Easing, useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated';
import {useGoBack} from '../header/useGoBack';

/**
 * On iOS, the navigator fades the screen. On other platforms, the navigator's fade has a fixed
 * duration, so this file animates the fade instead.
 */
const shouldAnimateFade = Platform.OS !== 'ios';
const ANIMATION = {duration: shouldAnimateFade ? 400 : 250, easing: Easing.out(Easing.cubic)};

type Size = {width: number; height: number};

/** The small version of an image and its position in the window. */
export type Thumbnail = Size & {uri: string; x: number; y: number};

/**
 * Expands the image from its thumbnail when the preview opens. Except on iOS, the animation runs in
 * reverse when the preview closes.
 */
export function usePreviewAnimation(canvas: Size, thumbnail?: Thumbnail) {
  const navigation = useNavigation();
  // `useGoBack` closes the preview even if another screen opens above the preview during the fade.
  const closePreview = useEffectEvent(useGoBack());
  const window = useWindowDimensions();
  const progress = useSharedValue(0);

  useEffect(() => {
    progress.set(withTiming(1, ANIMATION));
    let closeTimer: ReturnType<typeof setTimeout> | undefined;
    const stopListening = navigation.addListener('beforeRemove', event => {
      // Only going back is animated. If a link opens another screen, the preview closes at once.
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

  // Ignore the thumbnail in landscape, because its position was measured in portrait.
  const visibleThumbnail = window.height >= window.width ? thumbnail : undefined;
  const {width: startWidth, height: startHeight} = visibleThumbnail ?? canvas;
  const startX = visibleThumbnail ? visibleThumbnail.x + (startWidth - window.width) / 2 : 0;
  const startY = visibleThumbnail ? visibleThumbnail.y + (startHeight - window.height) / 2 : 0;
  const shouldFadePicture = shouldAnimateFade && !visibleThumbnail;

  const fadeStyle = useAnimatedStyle(() => ({opacity: shouldAnimateFade ? progress.get() : 1}));
  const pictureStyle = useAnimatedStyle(() => {
    const remaining = 1 - progress.get();
    return {
      width: canvas.width + (startWidth - canvas.width) * remaining,
      height: canvas.height + (startHeight - canvas.height) * remaining,
      opacity: shouldFadePicture ? progress.get() : 1,
      transform: [{translateX: startX * remaining}, {translateY: startY * remaining}],
    };
  });
  return {fadeStyle, pictureStyle};
}
