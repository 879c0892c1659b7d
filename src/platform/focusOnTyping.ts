import type {TextInput} from 'react-native';

/** Does nothing on phones, whose keyboard is only visible while a text field has the focus. */
export const focusOnTyping = (_getField: () => TextInput | null) => () => undefined;
