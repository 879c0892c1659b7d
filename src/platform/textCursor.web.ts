/*
 * In browsers the field is a DOM element, so this uses the DOM's method.
 */
import type {TextInput} from 'react-native';

export const moveCursor = (field: TextInput, position: number) =>
  (field as unknown as HTMLTextAreaElement).setSelectionRange(position, position);
