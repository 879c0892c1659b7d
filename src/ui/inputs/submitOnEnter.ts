import {createContext, use} from 'react';
import type {TextInputProps} from 'react-native';
import {isDesktop} from '#/platform/desktop';

/**
 * What Enter does in the text fields of a form on a desktop. Undefined while the form's button is
 * disabled. Phones ignore this, because there Enter only closes the keyboard.
 */
export const SubmitContext = createContext<(() => void) | undefined>(undefined);

/**
 * Returns props for a text field with one line. On a desktop, the field keeps the focus after Enter,
 * because the user might continue to type.
 */
export function useSubmitProps(): Pick<TextInputProps, 'blurOnSubmit' | 'onSubmitEditing'> {
  const submit = use(SubmitContext);
  return isDesktop ? {blurOnSubmit: false, onSubmitEditing: submit} : {};
}
