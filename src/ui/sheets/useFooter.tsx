import {BottomSheetFooter, type BottomSheetFooterProps} from '@gorhom/bottom-sheet';
import {type ReactNode, useLayoutEffect, useState, useSyncExternalStore} from 'react';

/** Creates a footer component and a function that changes the component's content. */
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
 * Returns a component that shows `content` in a sheet's footer. The component stays the same when
 * the content changes. Otherwise, the footer would be mounted again and lose its state.
 */
export function useFooter(content: ReactNode) {
  const [{setContent, Footer}] = useState(() => createFooter(content));
  useLayoutEffect(() => setContent(content), [setContent, content]);
  return content ? Footer : undefined;
}
