/*
 * Moves and scales one view by writing three shared values, which an animated style turns into a
 * transform. Panning and pinching can run at the same time, so `isPinching` decides which of them
 * writes the translation, and both start from `savedTranslation`. A reaction derives `isZoomed`
 * from the scale, and panning does nothing until it is true. The caller has to attach the returned
 * ref, style and gesture, and pass the view's size to `measure`, because the translation math
 * depends on it.
 */
import type {View} from 'react-native';
import {type ComposedGesture, Gesture, type GestureType} from 'react-native-gesture-handler';
import {
  cancelAnimation,
  useAnimatedReaction,
  useAnimatedRef,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import {scheduleOnRN} from 'react-native-worklets';
import {getFocalPoint} from './getFocalPoint';
import {centerPoint, clampTranslation, keepFocalPoint} from './zoomGeometry';

/** If a pinch ends below this scale, the view returns to its original size. */
const MIN_SCALE_TO_KEEP = 1.1;
const ZERO_OFFSET = {x: 0, y: 0};

export type ZoomOptions = {
  minimumZoomScale?: number;
  /**
   * Also the scale that a double tap zooms to.
   */
  maximumZoomScale?: number;
  onZoomBegin?: () => void;
  onZoomEnd?: () => void;
  /** A gesture that can run at the same time as panning and pinching. */
  simultaneousGesture?: GestureType | ComposedGesture;
};

/** Returns the gestures of a zoomable view and its animated style. Both run on the UI thread. */
export function useZoom({
  minimumZoomScale = 1,
  maximumZoomScale = 8,
  onZoomBegin,
  onZoomEnd,
  simultaneousGesture,
}: ZoomOptions) {
  const translationX = useSharedValue(0);
  const translationY = useSharedValue(0);
  const scale = useSharedValue(1);
  const ref = useAnimatedRef<View>();
  // Until `measure` is called, the size is zero and `clampTranslation` allows no panning.
  const viewSize = useSharedValue({width: 0, height: 0});
  const isZoomed = useSharedValue(false);

  // The translation when the current gesture began.
  const savedTranslation = useSharedValue(ZERO_OFFSET);
  // How far the finger moved while panning was disabled, for example during a pinch.
  const ignoredPanOffset = useSharedValue(ZERO_OFFSET);
  // True while two fingers move the content.
  const isPinching = useSharedValue(false);
  const focalPoint = useSharedValue(ZERO_OFFSET);
  // The base for `event.scale`. In contrast, `savedScale` is the scale at the first accepted
  // update with two fingers, from which the translation is calculated.
  const pinchStartScale = useSharedValue(1);
  const savedScale = useSharedValue(1);

  const style = useAnimatedStyle(() => ({
    transform: [
      {translateX: translationX.get()},
      {translateY: translationY.get()},
      {scale: scale.get()},
    ],
  }));

  const saveTranslation = () => {
    'worklet';
    savedTranslation.set({x: translationX.get(), y: translationY.get()});
  };
  // Leaves the values where they are on screen, so that a gesture can take over in the middle of
  // an animation.
  const stopAnimations = () => {
    'worklet';
    for (const value of [translationX, translationY, scale]) cancelAnimation(value);
  };
  const moveTo = (x: number, y: number, newScale: number) => {
    'worklet';
    translationX.set(withTiming(x));
    translationY.set(withTiming(y));
    scale.set(withTiming(newScale));
  };
  // `isZoomed` stays true until the scale animation arrives at exactly 1, so `onZoomEnd` is called
  // after the animation.
  const reset = () => {
    'worklet';
    moveTo(0, 0, 1);
    savedTranslation.set(ZERO_OFFSET);
    ignoredPanOffset.set(ZERO_OFFSET);
    isPinching.set(false);
  };

  const pan = Gesture.Pan()
    .withTestId('zoomPan')
    .onStart(() => {
      ignoredPanOffset.set(ZERO_OFFSET);
      if (isPinching.get() || !isZoomed.get()) return;
      stopAnimations();
      saveTranslation();
    })
    .onUpdate(({translationX: x, translationY: y}) => {
      // Remembers the distance while panning is off, so that the content doesn't jump afterwards.
      // If 30 was ignored and `x` is now 50, the content moves by 20.
      if (isPinching.get() || !isZoomed.get()) {
        ignoredPanOffset.set({x, y});
        return;
      }
      const {width, height} = viewSize.get();
      const ignoredPan = ignoredPanOffset.get();
      translationX.set(
        clampTranslation(savedTranslation.get().x + x - ignoredPan.x, width, scale.get()),
      );
      translationY.set(
        clampTranslation(savedTranslation.get().y + y - ignoredPan.y, height, scale.get()),
      );
    });

  const pinch = Gesture.Pinch()
    .withTestId('zoomPinch')
    .onStart(() => {
      stopAnimations();
      pinchStartScale.set(scale.get());
    })
    .onUpdate(event => {
      // When one finger lifts, the pan continues from the translation that the pinch has reached.
      if (event.numberOfPointers < 2) {
        if (isPinching.get()) {
          saveTranslation();
          isPinching.set(false);
        }
        return;
      }
      const newScale = pinchStartScale.get() * event.scale;
      // Updates out of range are dropped, not clamped. From a scale of 4, a factor of 2.1 gives
      // 8.4, so the last accepted scale remains.
      if (newScale < minimumZoomScale || newScale > maximumZoomScale) return;
      if (!isPinching.get()) {
        isPinching.set(true);
        focalPoint.set(getFocalPoint(event, ref, scale.get()));
        savedScale.set(newScale);
        saveTranslation();
      }
      scale.set(newScale);
      // Zero on the first update, so nothing jumps. Later, with a width of 400, a focal point at
      // 300 and a change of 0.5, the translation moves by -50.
      const scaleChange = newScale - savedScale.get();
      const {width, height} = viewSize.get();
      translationX.set(
        keepFocalPoint(savedTranslation.get().x, focalPoint.get().x, width, scaleChange),
      );
      translationY.set(
        keepFocalPoint(savedTranslation.get().y, focalPoint.get().y, height, scaleChange),
      );
    })
    .onEnd(() => {
      isPinching.set(false);
      saveTranslation();
      // Must come after `saveTranslation`, which would otherwise overwrite the zero offset that
      // `reset` stores.
      if (scale.get() < MIN_SCALE_TO_KEEP) reset();
    });

  const doubleTap = Gesture.Tap()
    .withTestId('zoomDoubleTap')
    .numberOfTaps(2)
    .onStart(({x, y}) => {
      if (scale.get() !== 1) {
        reset();
        return;
      }
      const {width, height} = viewSize.get();
      moveTo(
        centerPoint(x, width, maximumZoomScale),
        centerPoint(y, height, maximumZoomScale),
        maximumZoomScale,
      );
    });

  useAnimatedReaction(
    () => ({current: scale.get(), wasZoomed: isZoomed.get()}),
    ({current: currentScale, wasZoomed}) => {
      // Comparing with `isZoomed` makes each callback run once per transition. They are JavaScript
      // functions, so they are scheduled on the React Native thread.
      if (currentScale > 1 && !wasZoomed) {
        isZoomed.set(true);
        if (onZoomBegin) scheduleOnRN(onZoomBegin);
      } else if (currentScale === 1 && wasZoomed) {
        isZoomed.set(false);
        if (onZoomEnd) scheduleOnRN(onZoomEnd);
      }
    },
  );

  const gestures = simultaneousGesture ? [pan, pinch, simultaneousGesture] : [pan, pinch];
  return {
    ref,
    style,
    gesture: Gesture.Race(doubleTap, Gesture.Simultaneous(...gestures)),
    measure: (size: {width: number; height: number}) => viewSize.set(size),
  };
}
