import type {View} from 'react-native';
import type {AnimatedRef} from 'react-native-reanimated';

type Pinch = {focalX: number; focalY: number};

/** Returns the point between the two fingers of a pinch, relative to the view. */
export function getFocalPoint({focalX, focalY}: Pinch, _view: AnimatedRef<View>, _scale: number) {
  'worklet';
  return {x: focalX, y: focalY};
}
