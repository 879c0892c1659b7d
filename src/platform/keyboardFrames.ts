import {Keyboard, type KeyboardEvent} from 'react-native';

export type KeyboardFrames = Pick<
  KeyboardEvent,
  'startCoordinates' | 'endCoordinates' | 'duration'
>;

/** Where the keyboard will be, as iOS alone announces it. Elsewhere the system makes room. */
export function onKeyboardFrameChange(listener: (frames: KeyboardFrames) => void): () => void {
  const subscription = Keyboard.addListener('keyboardWillChangeFrame', listener);
  return () => subscription.remove();
}
