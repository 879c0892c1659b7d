import {Image, type ImageProps} from 'react-native';
import {layoutDirection} from '#/platform/layoutDirection';

const mirrorStyle = {transform: [{scaleX: layoutDirection.isRightToLeft ? -1 : 1}]};

type Props = ImageProps & {isRTLAware?: boolean};

/** A picture that points the other way where people read from right to left: arrows, for example. */
export function RTLAwareImage({isRTLAware = true, style, ...props}: Props) {
  return <Image {...props} style={[isRTLAware && mirrorStyle, style]} />;
}
