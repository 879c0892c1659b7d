import type {TextInputProps} from 'react-native';

/** Returns no props, because on phones, Enter always adds a line to a multiline text field. */
export const getEnterKeyProps = (_onEnter: () => void): Pick<TextInputProps, 'onKeyPress'> => ({});
