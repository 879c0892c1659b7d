import type {ReactNode} from 'react';

/**
 * Does nothing, because only Android needs this component. On iOS, each screen makes room for the
 * keyboard itself. In browsers, the browser does so.
 */
export const KeyboardAvoidingRoot = ({children}: {children: ReactNode}) => children;
