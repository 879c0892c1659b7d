import type {ImageStyle, ImageURISource, StyleProp} from 'react-native';
import type {AssetImage} from './assetImage';
import {RTLAwareImage} from './RTLAwareImage';

type Props = {
  source: AssetImage | ImageURISource;
  /** Width and height in pixels. */
  size?: number;
  /** Tints the whole icon; without it the icon keeps its own colours. */
  color?: string;
  /** For icons that point somewhere: mirrors them where people read from right to left. */
  isRTLAware?: boolean;
  style?: StyleProp<ImageStyle>;
  testID?: string;
};

/** An icon, for the eye only: what it means is said by the label of the control that holds it. */
export function Icon({source, size = 24, color, isRTLAware = false, style, testID}: Props) {
  return (
    <RTLAwareImage
      source={source}
      isRTLAware={isRTLAware}
      resizeMode="contain"
      accessible={false}
      style={[{width: size, height: size, tintColor: color}, style]}
      testID={testID}
    />
  );
}
