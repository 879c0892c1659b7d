import {Platform, useWindowDimensions} from 'react-native';

/**
 * Returns the factor by which texts are enlarged. Fixed heights must be multiplied by this factor.
 */
export const useTextScale = () => Math.max(1, useWindowDimensions().fontScale);

/** Phones enlarge all texts automatically, so the app must not do this. */
export const textScale = {
  scale: (px: number, _maxScale?: number | null) => px,
  /**
   * Slightly reduces line heights on iOS. Because of a rounding error, a text can be 0.0001 px too
   * low for its lines, and would then lose the last one.
   */
  scaleLineHeight: (px: number, _maxScale?: number | null) =>
    Platform.OS === 'ios' ? px - 0.01 : px,
  restartWith(_scale: number): void {},
};
