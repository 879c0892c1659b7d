import type {ReactNode} from 'react';
import {KeyboardAvoidingView, KeyboardProvider} from 'react-native-keyboard-controller';

/**
 * Shrinks the whole app while the keyboard is open. Android doesn't do that itself, because the app
 * is drawn from edge to edge.
 */
export const KeyboardAvoidingRoot = ({children}: {children: ReactNode}) => (
  <KeyboardProvider>
    <KeyboardAvoidingView behavior="padding" style={{flex: 1}}>
      {children}
    </KeyboardAvoidingView>
  </KeyboardProvider>
);
