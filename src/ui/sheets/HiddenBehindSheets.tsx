import {type ReactNode, useEffect, useRef, useSyncExternalStore} from 'react';
import {Platform, View} from 'react-native';

let openSheetCount = 0;
const listeners = new Set<() => void>();

function changeSheetCount(change: 1 | -1): void {
  openSheetCount += change;
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Keeps what lies behind a sheet from those who hear the screen, as long as it stands. */
export function useHideScreensFromScreenReader(isSheetOpen: boolean): void {
  useEffect(() => {
    if (!isSheetOpen) return;
    changeSheetCount(1);
    return () => changeSheetCount(-1);
  }, [isSheetOpen]);
}

type Props = {
  /** Something else lies over them. */
  isCovered: boolean;
  children: ReactNode;
};

/** Holds all screens. */
export function HiddenBehindSheets({isCovered, children}: Props) {
  const hasOpenSheet = useSyncExternalStore(subscribe, () => openSheetCount > 0);
  const screens = useRef<View>(null);
  // A browser goes on telling of what holds the focus. Text fields lose it with the keyboard.
  useEffect(() => {
    if (!hasOpenSheet || Platform.OS !== 'web') return;
    const focused = (screens.current as unknown as Element).querySelector<HTMLElement>(
      ':focus:not(input, textarea)',
    );
    focused?.blur();
  }, [hasOpenSheet]);
  return (
    // If it could collapse, a phone would take all screens out and put them back at each change.
    <View
      ref={screens}
      style={{flex: 1}}
      aria-hidden={isCovered || hasOpenSheet}
      collapsable={false}
    >
      {children}
    </View>
  );
}
