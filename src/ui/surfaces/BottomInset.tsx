import type {ReactNode} from 'react';
import {SafeAreaInsetsContext, useSafeAreaInsets} from 'react-native-safe-area-context';

/**
 * How much is covered at the foot of what it holds, by the phone's own edge or by a bar. Screens are
 * told nothing else: what they keep clear of the bottom inset stands right above either.
 */
export function BottomInset({value, children}: {value: number; children: ReactNode}) {
  const insets = useSafeAreaInsets();
  return (
    <SafeAreaInsetsContext value={{...insets, bottom: value}}>{children}</SafeAreaInsetsContext>
  );
}
