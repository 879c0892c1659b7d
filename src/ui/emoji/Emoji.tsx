import {Image, type ImageSourcePropType, Platform} from 'react-native';
import {sizing} from '#/ui/theme/tokens';
import {getEmojiName} from './getEmojiName';

export const EmojiSize = {ImageSize: 24, ZelvanEmojiSize: 32} as const;

type Props = {
  src: ImageSourcePropType;
  height?: number;
  width?: number;
  /** Its text, by which a screen reader calls it where nothing around it tells. */
  label?: string;
};

const DEFAULT_HEIGHT = sizing(5);

/** A browser would stand it on the baseline, and make its line higher than the others. */
const INLINE_STYLE: object = Platform.OS === 'web' ? {verticalAlign: 'top'} : {};

/** One emoji; it may stand inside a text. */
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
