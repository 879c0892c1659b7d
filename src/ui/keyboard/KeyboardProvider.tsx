import {createContext, type ReactNode, use, useEffect, useState} from 'react';
import {Keyboard} from 'react-native';
import {Easing} from 'react-native-reanimated';
import {type KeyboardFrames, onKeyboardFrameChange} from '#/platform/keyboardFrames';
import {useDismissibleOverlay} from '#/ui/overlays';

type KeyboardState = {keyboardHeight: number; isVisible: boolean};

const HIDDEN: KeyboardState = {keyboardHeight: 0, isVisible: false};

/** How everything moves that follows the keyboard. */
export const KeyboardBezier = Easing.bezier(0.17, 0.59, 0.4, 0.77);
export const KEYBOARD_TIMING = {duration: 350, easing: KeyboardBezier};

export const KeyboardContext = createContext(HIDDEN);

/** The keyboard as iOS announces it. Elsewhere it always counts as hidden: the system makes room. */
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

/** Nothing when the keyboard stays where it is. */
export function parseKeyboardFrames({startCoordinates, endCoordinates, duration}: KeyboardFrames) {
  // An iPhone that fades in place of moving gives a keyboard that isn't there an empty frame.
  if (endCoordinates.height === 0) return HIDDEN;
  const start = startCoordinates?.screenY === 0 ? Infinity : (startCoordinates?.screenY ?? 0);
  const end = endCoordinates.screenY;
  if (start === end) return undefined;
  // Moving down without an animation, it is being dragged or has changed its size.
  const isHiding = start < end && duration !== 0;
  return isHiding ? HIDDEN : {keyboardHeight: endCoordinates.height, isVisible: true};
}
