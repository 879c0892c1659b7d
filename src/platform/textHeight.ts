import type {TextInput} from 'react-native';

/** Returns undefined on phones, where a text field grows and shrinks with its text by itself. */
export const measureTextHeight = (_field: TextInput, _text: string): number | undefined =>
  undefined;
