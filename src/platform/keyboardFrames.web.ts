import type {KeyboardFrames} from './keyboardFrames';

/** The event with which a window that plays an iPhone announces its keyboard. */
const KEYBOARD_FRAMES_EVENT = 'keyboardframes';

export function onKeyboardFrameChange(listener: (frames: KeyboardFrames) => void): () => void {
  const handleEvent = (event: Event) => listener((event as CustomEvent<KeyboardFrames>).detail);
  globalThis.addEventListener?.(KEYBOARD_FRAMES_EVENT, handleEvent);
  return () => globalThis.removeEventListener?.(KEYBOARD_FRAMES_EVENT, handleEvent);
}
