/*
 * Connects `useZoom` to an animated view. The hook gets the scale limits and callbacks and returns
 * the gesture, ref and style that the view needs, while the view reports its size back on each
 * layout.
 */
import type {ComponentProps} from 'react';
import {GestureDetector} from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import {useZoom, type ZoomOptions} from './useZoom';

type Props = ComponentProps<typeof Animated.View> & ZoomOptions;

/** A view whose content can be zoomed by pinching or double-tapping, and then dragged. */
export function Zoom({
  minimumZoomScale,
  maximumZoomScale,
  onZoomBegin,
  onZoomEnd,
  simultaneousGesture,
  onLayout,
  style,
  ...props
}: Props) {
  const zoom = useZoom({
    minimumZoomScale,
    maximumZoomScale,
    onZoomBegin,
    onZoomEnd,
    simultaneousGesture,
  });
  return (
    <GestureDetector gesture={zoom.gesture}>
      <Animated.View
        {...props}
        ref={zoom.ref}
        onLayout={event => {
          const {width, height} = event.nativeEvent.layout;
          zoom.measure({width, height});
          // `onLayout` was taken out of `props`, so the caller's handler runs only through this
          // call.
          if (typeof onLayout === 'function') onLayout(event);
        }}
        style={[zoom.style, style]}
      />
    </GestureDetector>
  );
}
