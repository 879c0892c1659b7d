import {createContext, type ReactNode, use, useEffect, useState} from 'react';
import {Keyboard} from 'react-native';
import {Easing} from 'react-native-reanimated';
import {type KeyboardFrames, onKeyboardFrameChange} from '#/platform/keyboardFrames';
import {useDismissibleOverlay} from '#/ui/overlays';

type KeyboardState = {keyboardHeight: number; isVisible: boolean};

const HIDDEN: KeyboardState = {keyboardHeight: 0, isVisible: false};

/** The easing of all animations that follow the keyboard. */
export const KeyboardBezier = Easing.bezier(0.17, 0.59, 0.4, 0.77);
export const KEYBOARD_TIMING = {duration: 350, easing: KeyboardBezier};

export const KeyboardContext = createContext(HIDDEN);

/**
 * Returns the state of the iOS keyboard. On other platforms the keyboard always counts as hidden,
 * because the whole app makes room for it.
 */
export const useKeyboard = () => use(KeyboardContext);

export default function KeyboardProvider({children}: {children: ReactNode}) {
  const [keyboard, setKeyboard] = useState(HIDDEN);
  useEffect(
    () =>
      onKeyboardFrameChange(frames =>
        setKeyboard(previous => parseKeyboardFrames(frames) ?? previous),
      ),
    [],
  );
  useDismissibleOverlay(true, Keyboard.dismiss);
  return <KeyboardContext value={keyboard}>{children}</KeyboardContext>;
}

/** Returns the keyboard's next state, or `undefined` if the keyboard doesn't move. */
export function parseKeyboardFrames({startCoordinates, endCoordinates, duration}: KeyboardFrames) {
  // On iPhones that fade the keyboard instead of moving it, a hidden keyboard has an empty frame.
  if (endCoordinates.height === 0) return HIDDEN;
  // An empty start frame means that the keyboard was hidden. A hidden keyboard is below the screen,
  // so its position counts as infinite.
  const hasEmptyStartFrame = startCoordinates?.screenY === 0;
  const startY = hasEmptyStartFrame ? Infinity : (startCoordinates?.screenY ?? 0);
  const endY = endCoordinates.screenY;
  if (startY === endY) return undefined;
  // If the keyboard moves down without an animation, it isn't being hidden, but dragged or resized.
  const isHiding = startY < endY && duration !== 0;
  return isHiding ? HIDDEN : {keyboardHeight: endCoordinates.height, isVisible: true};
}
