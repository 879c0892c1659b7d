import {Image, type ImageProps} from 'react-native';
import {layoutDirection} from '#/platform/layoutDirection';

const mirrorStyle = {transform: [{scaleX: layoutDirection.isRightToLeft ? -1 : 1}]};

type Props = ImageProps & {isRTLAware?: boolean};

/** An image that is mirrored in right-to-left layouts, for example an arrow. */
export function RTLAwareImage({isRTLAware = true, style, ...props}: Props) {
  return <Image {...props} style={[isRTLAware && mirrorStyle, style]} />;
}
