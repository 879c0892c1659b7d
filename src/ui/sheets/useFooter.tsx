import {BottomSheetFooter, type BottomSheetFooterProps} from '@gorhom/bottom-sheet';
import {type ReactNode, useLayoutEffect, useState, useSyncExternalStore} from 'react';

function makeFooter(first: ReactNode) {
  let content = first;
  const listeners = new Set<() => void>();
  const subscribe = (listener: () => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
  const read = () => content;
  return {
    show(next: ReactNode) {
      content = next;
      for (const listener of listeners) listener();
    },
    Footer(props: BottomSheetFooterProps) {
      'use no memo';
      const shown = useSyncExternalStore(subscribe, read);
      return <BottomSheetFooter {...props}>{shown}</BottomSheetFooter>;
    },
  };
}

/**
 * One component for all that a sheet's footer will show: another would be mounted anew, and lose
 * its state. It is drawn in a portal, where no context of ours reaches it.
 */
export function useFooter(content: ReactNode) {
  const [{show, Footer}] = useState(() => makeFooter(content));
  useLayoutEffect(() => show(content), [show, content]);
  return content ? Footer : undefined;
}
