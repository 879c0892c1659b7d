import type {KeyboardFrames} from './keyboardFrames';

/** The event with which a window that plays an iPhone announces its keyboard. */
const ANNOUNCED = 'keyboardframes';

export function onKeyboardFrameChange(listener: (frames: KeyboardFrames) => void): () => void {
  const take = (event: Event) => listener((event as CustomEvent<KeyboardFrames>).detail);
  globalThis.addEventListener?.(ANNOUNCED, take);
  return () => globalThis.removeEventListener?.(ANNOUNCED, take);
}
