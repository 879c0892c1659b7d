import type {NativeAlert, NativeConfirm} from './nativeAlert';

// Browsers use their own labels for the buttons, "OK" and "Cancel".

export function showNativeAlert({title, text, onClose}: NativeAlert): void {
  window.alert(`${title}\n\n${text}`);
  onClose();
}

/** The text explains "Cancel" only if this button is also an answer, instead of doing nothing. */
export const showNativeConfirm = async ({
  title,
  text,
  cancelLabel,
  confirmLabel,
  isClearQuestion,
  isAnswerRequired,
}: NativeConfirm): Promise<boolean> => {
  const explanations = [
    !isClearQuestion && `OK: ${confirmLabel}`,
    isAnswerRequired && `Cancel: ${cancelLabel}`,
  ];
  const parts = [title, text, explanations.filter(Boolean).join('\n')];
  return window.confirm(parts.filter(Boolean).join('\n\n'));
};
