import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useState} from 'react';
import {Keyboard} from 'react-native';
import {Gesture} from 'react-native-gesture-handler';
import {cancelAnimation, clamp, useSharedValue, withSpring} from 'react-native-reanimated';
import {scheduleOnRN} from 'react-native-worklets';
import {backButton} from '#/platform/backButton';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {CLOSED_HEIGHT, type DrawerState, getStateAfterRelease} from './drawerHeights';

/** In pixels. Shorter movements are taps, because a finger never stays completely still. */
const DRAG_THRESHOLD = 20;
const SPRING = {duration: 300, dampingRatio: 1, overshootClamping: true};

/** Manages a drawer's state and its visible height, which the UI thread updates during a drag. */
export function useDrawer(heights: Record<DrawerState, number>) {
  // The state is an object, so that each release triggers the animation below, even if the drawer
  // returns to the same position.
  const [restingPosition, setRestingPosition] = useState({
    state: 'closed' as DrawerState,
    velocity: 0,
  });
  const {state} = restingPosition;
  const visibleHeight = useSharedValue(CLOSED_HEIGHT);
  const emoji = useEmojiKeyboard();

  const targetHeight = heights[state];
  useEffect(() => {
    visibleHeight.set(withSpring(targetHeight, {...SPRING, velocity: -restingPosition.velocity}));
  }, [restingPosition, targetHeight, visibleHeight]);

  function hideKeyboards() {
    Keyboard.dismiss();
    emoji.close();
  }
  function moveTo(next: DrawerState, velocity = 0) {
    hideKeyboards();
    setRestingPosition({state: next, velocity});
  }
  const close = () => moveTo('closed');
  const isDragEnding = useSharedValue(false);
  function handleRelease(translation: number, velocity: number) {
    isDragEnding.set(true);
    setTimeout(() => isDragEnding.set(false));
    moveTo(getStateAfterRelease(state, translation, velocity), velocity);
  }

  const isOpen = state !== 'closed';
  const onBackPress = useEffectEvent(close);
  const isFocused = useIsFocused();
  useEffect(
    () => (isOpen && isFocused ? backButton.onPress(() => onBackPress()) : undefined),
    [isOpen, isFocused],
  );

  const {full: fullHeight} = heights;
  const panGesture = Gesture.Pan()
    .activeOffsetY([-DRAG_THRESHOLD, DRAG_THRESHOLD])
    .onStart(() => {
      cancelAnimation(visibleHeight);
      scheduleOnRN(hideKeyboards);
    })
    .onChange(({changeY}) =>
      visibleHeight.set(clamp(visibleHeight.get() - changeY, CLOSED_HEIGHT, fullHeight)),
    )
    .onEnd(({translationY, velocityY}) => scheduleOnRN(handleRelease, translationY, velocityY));

  /** Ignores presses while the drawer is moving, and the click with which browsers end a drag. */
  function handleTitlePress() {
    const isMoving = Math.abs(visibleHeight.get() - targetHeight) >= DRAG_THRESHOLD;
    if (!isMoving && !isDragEnding.get()) moveTo(isOpen ? 'closed' : 'half');
  }
  return {isOpen, visibleHeight, panGesture, close, handleTitlePress};
}
