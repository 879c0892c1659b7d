import {useWindowDimensions} from 'react-native';

/** How much larger than written texts are drawn. Boxes of a set height have to follow. */
export const useTextScale = () => Math.max(1, useWindowDimensions().fontScale);

/** Phones enlarge all texts by themselves, as their owner has set it. */
export const textScale = {
  scale: (px: number, _atMost?: number | null) => px,
  restartWith(_scale: number): void {},
};
