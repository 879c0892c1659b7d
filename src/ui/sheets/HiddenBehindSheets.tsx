import {type ReactNode, useEffect, useSyncExternalStore} from 'react';
import {View} from 'react-native';
import {getHiddenProps} from '#/ui/controls/getHiddenProps';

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

/** Hides the screens behind a sheet from screen readers while the sheet is open. */
export function useHideScreensFromScreenReader(isSheetOpen: boolean): void {
  useEffect(() => {
    if (!isSheetOpen) return;
    changeSheetCount(1);
    return () => changeSheetCount(-1);
  }, [isSheetOpen]);
}

type Props = {
  /** Whether something other than a sheet covers the screens, such as a loading overlay. */
  isCovered: boolean;
  children: ReactNode;
};

/** Contains all screens, and hides them from screen readers while something covers them. */
export function HiddenBehindSheets({isCovered, children}: Props) {
  const hasOpenSheet = useSyncExternalStore(subscribe, () => openSheetCount > 0);
  return (
    // Without `collapsable={false}`, phones would remount all screens when `aria-hidden` changes.
    <View style={{flex: 1}} {...getHiddenProps(isCovered || hasOpenSheet)} collapsable={false}>
      {children}
    </View>
  );
}
