import {useEffect, useState} from 'react';
import {keyOfItem, type MessageStreamItem} from './messageStream';

const ROWS_PER_FRAME = 7;

/**
 * A list draws whatever is put in front of it in one go, and a whole page would hold up a scroll.
 * So it gets older rows a few in each frame.
 */
export function useFewAtATime(stream: MessageStreamItem[]): MessageStreamItem[] {
  const [lastTop, setLastTop] = useState<string>();
  const waiting = lastTop ? stream.findIndex(item => keyOfItem(item) === lastTop) : 0;
  const heldBack = Math.max(0, waiting - ROWS_PER_FRAME);
  const first = stream[heldBack];
  const top = first && keyOfItem(first);

  if (heldBack === 0 && top !== lastTop) setLastTop(top);
  useEffect(() => {
    if (heldBack === 0) return;
    const frame = requestAnimationFrame(() => setLastTop(top));
    return () => cancelAnimationFrame(frame);
  }, [heldBack, top]);

  return heldBack === 0 ? stream : stream.slice(heldBack);
}
