import type {ReactNode} from 'react';
import {useToggle} from '#/ui/hooks/useToggle';
import {MatchmakingQueueBar} from './MatchmakingQueueBar';
import {QueuebarContext} from './QueuebarContext';

/** Renders the queue bar on top of its children, and tells them whether the bar is visible. */
export function QueuebarProvider({children}: {children: ReactNode}) {
  const [isOpen, toggle, open, close] = useToggle();
  return (
    <QueuebarContext value={{isOpen, toggle, open, close}}>
      {children}
      <MatchmakingQueueBar />
    </QueuebarContext>
  );
}
