import {I18nManager, Image, type ImageProps} from 'react-native';

type Props = ImageProps & {isRTLAware?: boolean};

/** A picture that points the other way where people read from right to left: arrows, for example. */
export function RTLAwareImage({isRTLAware = true, style, ...props}: Props) {
  const direction = isRTLAware && {transform: [{scaleX: I18nManager.isRTL ? -1 : 1}]};
  return <Image {...props} style={[direction, style]} />;
}
