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
 * Returns one component for everything that a sheet's footer will show, because a new component
 * would be remounted and lose its state. The content is passed through a small store, because the
 * library renders the footer in a portal that our contexts don't reach.
 */
export function useFooter(content: ReactNode) {
  const [{setContent, Footer}] = useState(() => createFooter(content));
  useLayoutEffect(() => setContent(content), [setContent, content]);
  return content ? Footer : undefined;
}
