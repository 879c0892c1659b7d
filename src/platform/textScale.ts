import {useWindowDimensions} from 'react-native';

/**
 * Returns the factor by which texts are enlarged. Fixed heights must be multiplied by this factor.
 */
export const useTextScale = () => Math.max(1, useWindowDimensions().fontScale);

/** Leaves sizes unchanged, because phones enlarge all texts automatically. */
export const textScale = {
  scale: (px: number, _maxScale?: number | null) => px,
  restartWith(_scale: number): void {},
};
