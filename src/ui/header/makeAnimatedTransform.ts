import {Extrapolation, interpolate} from 'react-native-reanimated';

type Options = {
  /** Progress of the animation, usually from 0 to 1. */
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
 * Moves and shrinks an element as an animation progresses. Call this function inside
 * `useAnimatedStyle`. Because an element shrinks towards its center, its edges already move by half
 * of the lost size. This part is subtracted from the distance.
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
  const interpolateBetween = (from: number, to: number) =>
    interpolate(animatedValue, [0, 1], [from, to], mode);
  const shrinkage = 1 - scaleTo;
  return {
    transform: [
      {scale: interpolateBetween(1, scaleTo)},
      ...(startHeight
        ? [{translateY: interpolateBetween(0, endY - startY - (shrinkage * startHeight) / 2)}]
        : []),
      ...(startWidth
        ? [{translateX: interpolateBetween(0, endX - startX - (shrinkage * startWidth) / 2)}]
        : []),
    ],
  };
}
