import {Extrapolation, interpolate} from 'react-native-reanimated';

type Options = {
  /** How far the move has come, as a rule from 0 to 1. */
  animatedValue: number;
  startX?: number;
  startY?: number;
  startHeight?: number;
  startWidth?: number;
  endX?: number;
  endY?: number;
  scaleTo?: number;
  extrapolate?: 'extend' | 'clamp';
};

/**
 * Shrinks an element and moves it towards where it ends; for use inside `useAnimatedStyle`. It
 * shrinks about its centre, so half of the size that it loses is added to the way.
 */
export function makeAnimatedTransform({
  animatedValue,
  startX = 0,
  startY = 0,
  startHeight,
  startWidth,
  endX = 0,
  endY = 0,
  scaleTo = 1,
  extrapolate = 'extend',
}: Options) {
  'worklet';
  const mode = extrapolate === 'clamp' ? Extrapolation.CLAMP : Extrapolation.EXTEND;
  const map = (from: number, to: number) => interpolate(animatedValue, [0, 1], [from, to], mode);
  const lost = 1 - scaleTo;
  return {
    transform: [
      {scale: map(1, scaleTo)},
      ...(startHeight ? [{translateY: map(0, endY - startY - (lost * startHeight) / 2)}] : []),
      ...(startWidth ? [{translateX: map(0, endX - startX - (lost * startWidth) / 2)}] : []),
    ],
  };
}
