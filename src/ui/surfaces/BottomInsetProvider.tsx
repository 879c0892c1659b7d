import type {ReactNode} from 'react';
import {
  initialWindowMetrics,
  SafeAreaInsetsContext,
  useSafeAreaInsets,
} from 'react-native-safe-area-context';

/**
 * The phone's own part of the bottom inset. Android's keyboard covers it, and after the keyboard it
 * comes back into the inset late: what moves with the keyboard counts with it from the start.
 */
export const DEVICE_BOTTOM_INSET = initialWindowMetrics?.insets.bottom ?? 0;

/**
 * How much is covered at the foot of what it holds, by the phone's own edge or by a bar. Screens are
 * told nothing else: what they keep clear of the bottom inset stands right above either.
 */
export function BottomInsetProvider({value, children}: {value: number; children: ReactNode}) {
  const insets = useSafeAreaInsets();
  return (
    <SafeAreaInsetsContext value={{...insets, bottom: value}}>{children}</SafeAreaInsetsContext>
  );
}
