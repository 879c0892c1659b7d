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
  /** Lies behind the picture. */
  solidColor?: string;
};

/** The picture behind an entity's header. It fills its parent and moves with the page. */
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
  // Beyond the picture, whose rim would else shine through as the page scrolls.
  overlay: {position: 'absolute', inset: -1},
  fading: {backgroundColor: BODY, zIndex: 3},
});
