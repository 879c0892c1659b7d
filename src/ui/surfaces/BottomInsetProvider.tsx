import type {ReactNode} from 'react';
import {
  initialWindowMetrics,
  SafeAreaInsetsContext,
  useSafeAreaInsets,
} from 'react-native-safe-area-context';

/**
 * The device's bottom inset while no keyboard is open. On Android, `useSafeAreaInsets` returns 0
 * while the keyboard is open, and the correct value only some time after the keyboard has closed.
 * Views that move with the keyboard use this constant, so that they don't jump.
 */
export const DEVICE_BOTTOM_INSET = initialWindowMetrics?.insets.bottom ?? 0;

/**
 * Overrides the bottom safe-area inset for its children. The value includes the height of the app's
 * own bars, so that screens don't need to know about these bars.
 */
export function BottomInsetProvider({value, children}: {value: number; children: ReactNode}) {
  const insets = useSafeAreaInsets();
  return (
    <SafeAreaInsetsContext value={{...insets, bottom: value}}>{children}</SafeAreaInsetsContext>
  );
}
