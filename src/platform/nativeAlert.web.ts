import type {NativeAlert, NativeConfirm} from './nativeAlert';

// The labels of the buttons are ignored here, because browsers use their own.

export function showNativeAlert({title, text, onClose}: NativeAlert): void {
  window.alert(`${title}\n\n${text}`);
  onClose();
}

export const showNativeConfirm = async ({title, text}: NativeConfirm): Promise<boolean> =>
  window.confirm(`${title}\n\n${text}`);
