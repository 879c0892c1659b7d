import {Image as ExpoImage} from 'expo-image';
import {createContext, use} from 'react';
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

/** Whether the text around an emoji has a maximum number of lines, which can cut off the emoji. */
export const CanEmojiBeCutOffContext = createContext(false);

/** An emoji, which can also be used inside a `Text`. */
export function Emoji({src, height = DEFAULT_HEIGHT, width, label}: Props) {
  const canBeCutOff = use(CanEmojiBeCutOffContext);
  const props = {
    source: src,
    accessible: Boolean(label),
    accessibilityLabel: label && getEmojiName(label),
    style: [{height, width: width ?? height}, INLINE_STYLE],
  };
  // iOS hides the view of an emoji that is cut off. React Native would reuse this view for another
  // `Image`, which would then be invisible. `expo-image` never reuses its views.
  return canBeCutOff && Platform.OS === 'ios' ? (
    <ExpoImage {...props} contentFit="contain" cachePolicy="memory-disk" />
  ) : (
    <Image {...props} resizeMode="contain" />
  );
}
