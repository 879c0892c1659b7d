import type {View} from 'react-native';
import {type AnimatedRef, measure} from 'react-native-reanimated';

type Pinch = {focalX: number; focalY: number};

/**
 * Returns the point between the two fingers of a pinch, relative to the view. Browsers report this
 * point relative to the page, so it must be converted.
 */
export function getFocalPoint({focalX, focalY}: Pinch, view: AnimatedRef<View>, scale: number) {
  const {pageX = 0, pageY = 0} = measure(view) ?? {};
  return {x: (focalX - pageX) / scale, y: (focalY - pageY) / scale};
}
