import {codegenNativeCommands, type TextInput} from 'react-native';

const nativeCommands = codegenNativeCommands<{focus: (field: TextInput) => void}>({
  supportedCommands: ['focus'],
});

/**
 * Focuses a text field and opens the keyboard. If the player has closed the keyboard with "Back",
 * the field still has the focus, and its `focus` method would do nothing. In this case, send the
 * command directly to the native field.
 */
export function focusField(field: TextInput | null): void {
  if (field?.isFocused()) nativeCommands.focus(field);
  else field?.focus();
}
