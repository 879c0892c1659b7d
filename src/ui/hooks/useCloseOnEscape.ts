import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {backButton} from '#/platform/backButton';
import {useGoBack} from '#/ui/header/useGoBack';

/**
 * Takes the focus from a text field that contains text. Returns false if there is none. Only
 * browsers call this, so the field is an element of the page.
 */
function leaveFilledField(): boolean {
  const field = document.activeElement as HTMLInputElement | null;
  if (!field?.matches('input:read-write, textarea') || !field.value) return false;
  field.blur();
  return true;
}

/**
 * Calls `close` when Escape is pressed while a page or sheet is open. If the player has typed into a
 * text field, the first press only leaves the field, because closing would discard the text.
 */
export function useCloseOnEscape(isOpen: boolean, close: () => void): void {
  const onEscape = useEffectEvent(() => {
    if (!leaveFilledField()) close();
  });
  useEffect(() => (isOpen ? backButton.onEscape(() => onEscape()) : undefined), [isOpen]);
}

/** Like `useGoBack`, but Escape closes the screen, too. For screens with a "Close" button. */
export function useCloseScreen() {
  const goBack = useGoBack();
  useCloseOnEscape(useIsFocused(), goBack);
  return goBack;
}
