import type {ReactNode} from 'react';
import {useToggle} from '#/ui/hooks/useToggle';
import {MatchmakingQueueBar} from './MatchmakingQueueBar';
import {QueuebarContext} from './QueuebarContext';

/** Draws the queue bar over what it holds, and tells it whether the bar is open. */
export function QueuebarProvider({children}: {children: ReactNode}) {
  const [isOpen, toggle, open, close] = useToggle();
  return (
    <QueuebarContext value={{isOpen, toggle, open, close}}>
      {children}
      <MatchmakingQueueBar />
    </QueuebarContext>
  );
}
