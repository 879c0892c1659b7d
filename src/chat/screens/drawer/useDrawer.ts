import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useState} from 'react';
import {Keyboard} from 'react-native';
import {Gesture} from 'react-native-gesture-handler';
import {cancelAnimation, clamp, useSharedValue, withSpring} from 'react-native-reanimated';
import {scheduleOnRN} from 'react-native-worklets';
import {backButton} from '#/platform/backButton';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {afterRelease, CLOSED_HEIGHT, type DrawerState} from './positions';

/** More than a finger strays when it taps the title. */
const SLOP = 20;
const SPRING = {duration: 300, dampingRatio: 1, overshootClamping: true};

/** A drawer's state, and how much of it shows, which follows the finger off the script thread. */
export function useDrawer(heights: Record<DrawerState, number>) {
  // A new record also when the state stays: the drawer then springs back.
  const [rest, setRest] = useState({state: 'closed' as DrawerState, velocity: 0});
  const {state} = rest;
  const shown = useSharedValue(CLOSED_HEIGHT);
  const emoji = useEmojiKeyboard();

  const target = heights[state];
  useEffect(() => {
    shown.set(withSpring(target, {...SPRING, velocity: -rest.velocity}));
  }, [rest, target, shown]);

  function hideKeyboards() {
    Keyboard.dismiss();
    emoji.close();
  }
  function moveTo(next: DrawerState, velocity = 0) {
    hideKeyboards();
    setRest({state: next, velocity});
  }
  const close = () => moveTo('closed');
  const release = (translation: number, velocity: number) =>
    moveTo(afterRelease(state, translation, velocity), velocity);

  const isOpen = state !== 'closed';
  const closeByBack = useEffectEvent(close);
  const isFocused = useIsFocused();
  useEffect(
    () => (isOpen && isFocused ? backButton.onPress(() => closeByBack()) : undefined),
    [isOpen, isFocused],
  );

  const {full} = heights;
  const pan = Gesture.Pan()
    .activeOffsetY([-SLOP, SLOP])
    .onStart(() => {
      cancelAnimation(shown);
      scheduleOnRN(hideKeyboards);
    })
    .onChange(({changeY}) => shown.set(clamp(shown.get() - changeY, CLOSED_HEIGHT, full)))
    .onEnd(({translationY, velocityY}) => scheduleOnRN(release, translationY, velocityY));

  /** Only a drawer at rest: in a browser a drag ends with a click. */
  function tapTitle() {
    if (Math.abs(shown.get() - target) < SLOP) moveTo(isOpen ? 'closed' : 'half');
  }
  return {isOpen, shown, pan, close, tapTitle};
}
