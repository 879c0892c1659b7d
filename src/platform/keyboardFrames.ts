import {Dimensions, Keyboard, type KeyboardEvent} from 'react-native';

export type KeyboardFrames = Pick<
  KeyboardEvent,
  'startCoordinates' | 'endCoordinates' | 'duration'
>;

/** Stands for a hidden keyboard. */
const EMPTY_FRAME = {screenX: 0, screenY: 0, width: 0, height: 0};

/** Reports the keyboard's next position before the keyboard moves. Android sends no such event. */
export function onKeyboardFrameChange(listener: (frames: KeyboardFrames) => void): () => void {
  const subscriptions = [
    Keyboard.addListener('keyboardWillChangeFrame', frames => {
      // While the phone is locked, all frames are empty, even if the keyboard stays open.
      if (frames.startCoordinates?.width || frames.endCoordinates.width) listener(frames);
    }),
    // While a page slides in or out, its keyboard moves sideways, so both frames have the same
    // `screenY`. Replace the start or the end by the frame of a hidden keyboard. Otherwise, the
    // listener couldn't tell whether the keyboard opens or closes.
    Keyboard.addListener('keyboardWillShow', frames => {
      const {width, height} = Dimensions.get('window');
      const {endCoordinates} = frames;
      // With a hardware keyboard, the frame can be below the screen. After a landscape video, the
      // sides of the window can still be swapped.
      const isOnScreen = endCoordinates.screenY < Math.max(width, height);
      if (endCoordinates.width && isOnScreen) listener({...frames, startCoordinates: EMPTY_FRAME});
    }),
    Keyboard.addListener('keyboardWillHide', frames =>
      listener({...frames, endCoordinates: EMPTY_FRAME}),
    ),
  ];
  return () => {
    for (const subscription of subscriptions) subscription.remove();
  };
}
