/*
 * Selects an empty range, which places the cursor without selecting text.
 */
import type {TextInput} from 'react-native';

export const moveCursor = (field: TextInput, position: number) =>
  field.setSelection?.(position, position);
