import type {View} from 'react-native';
import {type AnimatedRef, measure} from 'react-native-reanimated';

type Pinch = {focalX: number; focalY: number};

/** Converts the point between the fingers, which browsers measure from the page, to the view. */
export function getFocalPoint({focalX, focalY}: Pinch, view: AnimatedRef<View>, scale: number) {
  const {pageX = 0, pageY = 0} = measure(view) ?? {};
  return {x: (focalX - pageX) / scale, y: (focalY - pageY) / scale};
}
