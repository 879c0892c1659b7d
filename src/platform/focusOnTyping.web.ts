import type {TextInput} from 'react-native';
import {isDesktop} from './desktop';

type GetField = () => TextInput | null;

const fields: GetField[] = [];

/**
 * Whether a key enters a character, begins an accent such as "´", or pastes text. Exported for
 * tests.
 */
export function entersText(event: KeyboardEvent, isMac: boolean): boolean {
  const {key, code, ctrlKey, metaKey, altKey} = event;
  // On keyboards with other letters, such as Cyrillic ones, only `code` identifies the V key.
  const isV = key.toLowerCase() === 'v' || code === 'KeyV';
  if (isV && (isMac ? metaKey : ctrlKey)) return true;
  // On a Mac, Option enters special characters, as AltGr does elsewhere.
  const isShortcut = ctrlKey || metaKey || (altKey && !isMac);
  return (
    (key.length === 1 || key === 'Dead') && (!isShortcut || event.getModifierState('AltGraph'))
  );
}

function handleKey(event: KeyboardEvent): void {
  const focused = document.activeElement as HTMLElement | null;
  const isMac = navigator.platform.startsWith('Mac');
  if (focused?.matches('input, textarea') || !entersText(event, isMac)) return;
  const isSpaceBar = event.key === ' ';
  // The space bar presses a focused button, and pauses a focused video. On phones, it only scrolls.
  if (isSpaceBar && (!isDesktop || focused?.matches('button, [role=button], video'))) return;
  for (const getField of [...fields].reverse()) {
    const field = getField();
    // The space bar scrolls the page if there is no text to continue.
    if (isSpaceBar && !(field as HTMLTextAreaElement | null)?.value) continue;
    field?.focus();
    // A field that is hidden or behind a sheet can't get the focus.
    if (field && document.activeElement === (field as unknown)) return;
  }
}

/**
 * If the user types while no text field has the focus, focuses this field, so that the typed
 * character is entered there. If several fields are visible, the latest one is focused.
 */
export function focusOnTyping(getField: GetField): () => void {
  // Listen in the capture phase, because some views stop the propagation of key events.
  if (fields.length === 0) window.addEventListener('keydown', handleKey, true);
  fields.push(getField);
  return () => {
    fields.splice(fields.indexOf(getField), 1);
    if (fields.length === 0) window.removeEventListener('keydown', handleKey, true);
  };
}
