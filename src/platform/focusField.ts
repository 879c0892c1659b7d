import type {TextInput} from 'react-native';

/** Focuses a text field and opens the keyboard. */
export const focusField = (field: TextInput | null): void => field?.focus();
