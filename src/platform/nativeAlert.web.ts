import type {NativeAlert, NativeConfirm} from './nativeAlert';

// A browser labels the buttons itself.

export function showNativeAlert({title, text, onClose}: NativeAlert): void {
  window.alert(`${title}\n\n${text}`);
  onClose();
}

export const showNativeConfirm = async ({title, text}: NativeConfirm): Promise<boolean> =>
  window.confirm(`${title}\n\n${text}`);
