import type {ImageStyle, ImageURISource, StyleProp} from 'react-native';
import type {AssetImage} from './assetImage';
import {RTLAwareImage} from './RTLAwareImage';

type Props = {
  source: AssetImage | ImageURISource;
  /** Width and height in pixels. */
  size?: number;
  /** Tints the whole icon. By default, an icon keeps its own colors. */
  color?: string;
  /** Whether to mirror the icon in right-to-left layouts. Set this for arrows, for example. */
  isRTLAware?: boolean;
  style?: StyleProp<ImageStyle>;
  testID?: string;
};

/** An icon that screen readers ignore, because the control around the icon has its own label. */
export function Icon({source, size = 24, color, isRTLAware = false, style, testID}: Props) {
  return (
    <RTLAwareImage
      // Safari doesn't repaint an image if only its tint color changes, so mount a new image there.
      key={process.env.EXPO_OS === 'web' ? color : undefined}
      source={source}
      isRTLAware={isRTLAware}
      resizeMode="contain"
      accessible={false}
      style={[{width: size, height: size, tintColor: color}, style]}
      testID={testID}
    />
  );
}
