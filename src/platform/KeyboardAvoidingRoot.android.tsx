import type {ReactNode} from 'react';
import {KeyboardAvoidingView, KeyboardProvider} from 'react-native-keyboard-controller';

/**
 * Android draws the app from edge to edge, and with that no longer makes room for the keyboard. So
 * the whole app does: it ends where the keyboard begins.
 */
export const KeyboardAvoidingRoot = ({children}: {children: ReactNode}) => (
  <KeyboardProvider>
    <KeyboardAvoidingView behavior="padding" style={{flex: 1}}>
      {children}
    </KeyboardAvoidingView>
  </KeyboardProvider>
);
