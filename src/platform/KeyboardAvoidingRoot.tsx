import type {ReactNode} from 'react';

/** On iOS the views that hold text fields move by themselves, and browsers make room on their own. */
export const KeyboardAvoidingRoot = ({children}: {children: ReactNode}) => children;
