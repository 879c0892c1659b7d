import type {View} from 'react-native';
import type {AnimatedRef} from 'react-native-reanimated';

type Pinch = {focalX: number; focalY: number};

/** The place between the fingers, in the view's own measures. */
export function getFocalPoint({focalX, focalY}: Pinch, _view: AnimatedRef<View>, _scale: number) {
  'worklet';
  return {x: focalX, y: focalY};
}
