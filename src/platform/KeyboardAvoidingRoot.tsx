import type {ReactNode} from 'react';

/** Does nothing, because on iOS, screens avoid the keyboard themselves, as browsers do. */
export const KeyboardAvoidingRoot = ({children}: {children: ReactNode}) => children;
