import {Image, type ImageSourcePropType, Platform} from 'react-native';
import {sizing} from '#/ui/theme/tokens';
import {getEmojiName} from './getEmojiName';

export const EmojiSize = {ImageSize: 24, ZelvanEmojiSize: 32} as const;

type Props = {
  src: ImageSourcePropType;
  height?: number;
  width?: number;
  /** A text such as ":joy:" for screen readers. Omit it if a parent describes the emoji. */
  label?: string;
};

const DEFAULT_HEIGHT = sizing(5);

/** By default, browsers place images on the baseline, which makes lines with emoji higher. */
const INLINE_STYLE: object = Platform.OS === 'web' ? {verticalAlign: 'top'} : {};

/** An emoji, which can also be used inside a `Text`. */
export function Emoji({src, height = DEFAULT_HEIGHT, width, label}: Props) {
  return (
    <Image
      source={src}
      resizeMode="contain"
      accessible={Boolean(label)}
      accessibilityLabel={label && getEmojiName(label)}
      style={[{height, width: width ?? height}, INLINE_STYLE]}
    />
  );
}
