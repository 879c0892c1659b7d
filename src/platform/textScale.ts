import {Platform, useWindowDimensions} from 'react-native';

/**
 * Returns the factor by which texts are enlarged. Fixed heights must be multiplied by this factor.
 */
export const useTextScale = () => Math.max(1, useWindowDimensions().fontScale);

/** Doesn't enlarge any sizes, because phones enlarge all texts automatically. */
export const textScale = {
  scale: (px: number, _maxScale?: number | null) => px,
  /**
   * Slightly reduces line heights on iOS. Because of a rounding error, the height of a text can be
   * 0.0001 px too small for its lines, and the last line would disappear.
   */
  scaleLineHeight: (px: number, _maxScale?: number | null) =>
    Platform.OS === 'ios' ? px - 0.01 : px,
  restartWith(_scale: number): void {},
};
