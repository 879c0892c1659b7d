import {useEffect, useRef} from 'react';
import type {View} from 'react-native';
import {backButton} from '#/platform/backButton';
import {onClickOutside} from '#/platform/onClickOutside';

/**
 * Calls `close` when Escape is pressed or a mouse clicks beside an open dropdown. Returns the ref for
 * the view that contains both the field and its list. `close` must always be the same function.
 */
export function useCloseDropdown(isOpen: boolean, close: () => void) {
  const ref = useRef<View>(null);
  useEffect(() => {
    if (!isOpen) return;
    const stopListeners = [backButton.onEscape(close), onClickOutside(ref.current, close)];
    return () => {
      for (const stopListener of stopListeners) stopListener();
    };
  }, [isOpen, close]);
  return ref;
}
