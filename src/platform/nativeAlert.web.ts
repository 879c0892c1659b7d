import type {NativeAlert} from './nativeAlert';

/** A browser labels the button itself. */
export function showNativeAlert({title, text, onClose}: NativeAlert): void {
  window.alert(`${title}\n\n${text}`);
  onClose();
}
