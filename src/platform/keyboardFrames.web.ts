import type {KeyboardFrames} from './keyboardFrames';

/** End-to-end tests dispatch this event to simulate the keyboard of an iPhone. */
const KEYBOARD_FRAMES_EVENT = 'keyboardframes';

export function onKeyboardFrameChange(listener: (frames: KeyboardFrames) => void): () => void {
  const handleEvent = (event: Event) => listener((event as CustomEvent<KeyboardFrames>).detail);
  globalThis.addEventListener?.(KEYBOARD_FRAMES_EVENT, handleEvent);
  return () => globalThis.removeEventListener?.(KEYBOARD_FRAMES_EVENT, handleEvent);
}
