import {LinearGradient} from 'expo-linear-gradient';
import {StyleSheet, View} from 'react-native';
import Animated, {useAnimatedStyle} from 'react-native-reanimated';
import {isAssetImage, type PictureSource} from '#/ui/media/assetImage';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import {blend} from '#/ui/theme/colors/translucent';
import {themeProps} from '#/ui/theme/styled';
import {secondary, theme} from '#/ui/theme/tokens';
import {getCoverTransform} from './getCoverTransform';
import type {ScrollAnimatedValue} from './scrolling';

const BODY = theme.body(themeProps);

type Props = {
  source?: PictureSource;
  scrollAnimatedValue: ScrollAnimatedValue;
  /** Background color behind the image. */
  solidColor?: string;
};

/** The cover image behind a page's header. It fills its parent and moves as the page scrolls. */
export function EntityCoverImage({source, scrollAnimatedValue, solidColor}: Props) {
  const transformStyle = useAnimatedStyle(() => {
    const {scale, translateY} = getCoverTransform(scrollAnimatedValue.get());
    return {transform: [{scale}, {translateY}]};
  });
  const fadeStyle = useAnimatedStyle(() => ({
    opacity: getCoverTransform(scrollAnimatedValue.get()).fade,
  }));
  const picture = source && (isAssetImage(source) || source.uri) ? source : undefined;
  const topColor = picture ? BODY : secondary.enabled(themeProps);
  return (
    <Animated.View style={[StyleSheet.absoluteFill, transformStyle]}>
      {solidColor && <View style={[StyleSheet.absoluteFill, {backgroundColor: solidColor}]} />}
      {picture && (
        <ZelvanFastImage source={picture} contentFit="cover" style={StyleSheet.absoluteFill} />
      )}
      <LinearGradient
        colors={[blend({color: topColor, opacity: 0.5}), BODY]}
        style={styles.overlay}
      />
      <Animated.View style={[styles.overlay, styles.fading, fadeStyle]} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // The overlay is one pixel larger than the image on each side. Otherwise, the edges of the image
  // would be visible while the page scrolls.
  overlay: {position: 'absolute', inset: -1},
  fading: {backgroundColor: BODY, zIndex: 3},
});
