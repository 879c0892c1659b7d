import {BottomSheetFooter, type BottomSheetFooterProps} from '@gorhom/bottom-sheet';
import {type ReactNode, useLayoutEffect, useState, useSyncExternalStore} from 'react';

function createFooter(initialContent: ReactNode) {
  let content = initialContent;
  const listeners = new Set<() => void>();
  const subscribe = (listener: () => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
  const getContent = () => content;
  return {
    setContent(newContent: ReactNode) {
      content = newContent;
      for (const listener of listeners) listener();
    },
    Footer(props: BottomSheetFooterProps) {
      'use no memo';
      const currentContent = useSyncExternalStore(subscribe, getContent);
      return <BottomSheetFooter {...props}>{currentContent}</BottomSheetFooter>;
    },
  };
}

/**
 * One component for all that a sheet's footer will show: another would be mounted anew, and lose
 * its state. It is drawn in a portal, where no context of ours reaches it.
 */
export function useFooter(content: ReactNode) {
  const [{setContent, Footer}] = useState(() => createFooter(content));
  useLayoutEffect(() => setContent(content), [setContent, content]);
  return content ? Footer : undefined;
}
