/*
 * Draws an image as a square icon in a single color, at one of three named sizes. With
 * `isRTLAware`, a horizontal scale of -1 mirrors it in right-to-left layouts; otherwise it keeps
 * its direction.
 */
import {I18nManager, Image, type ImageSourcePropType} from 'react-native';
import {sizing} from '#/ui/theme/tokens';

export const ICON_SIZES = {small: sizing(4), medium: sizing(5), large: sizing(6)};

type Props = {
  source: ImageSourcePropType;
  size: keyof typeof ICON_SIZES;
  color: string;
  isRTLAware: boolean;
};

export function ButtonIcon({source, size, color, isRTLAware}: Props) {
  const side = ICON_SIZES[size];
  return (
    <Image
      source={source}
      style={{
        width: side,
        height: side,
        tintColor: color,
        transform: [{scaleX: isRTLAware && I18nManager.isRTL ? -1 : 1}],
      }}
    />
  );
}
