import type {ReactNode} from 'react';

/**
 * Does nothing, because only Android needs this component. On iOS, each screen moves its content
 * above the keyboard. In browsers, the browser makes room for the keyboard.
 */
export const KeyboardAvoidingRoot = ({children}: {children: ReactNode}) => children;
