import type {NativeAlert, NativeQuestion} from './nativeAlert';

// A browser labels the buttons itself.

export function showNativeAlert({title, text, onClose}: NativeAlert): void {
  window.alert(`${title}\n\n${text}`);
  onClose();
}

export const askNatively = async ({title, text}: NativeQuestion): Promise<boolean> =>
  window.confirm(`${title}\n\n${text}`);
