import {Keyboard, type KeyboardEvent} from 'react-native';

export type KeyboardFrames = Pick<
  KeyboardEvent,
  'startCoordinates' | 'endCoordinates' | 'duration'
>;

/** Reports the keyboard's next position before the keyboard moves. Android sends no such event. */
export function onKeyboardFrameChange(listener: (frames: KeyboardFrames) => void): () => void {
  const subscription = Keyboard.addListener('keyboardWillChangeFrame', listener);
  return () => subscription.remove();
}
