import {useEffect, useState} from 'react';
import {getItemKey, type MessageStreamItem} from './messageStream';

const ROWS_PER_FRAME = 7;

/**
 * Adds older rows to the list a few at a time, because rendering a whole page at once would
 * interrupt scrolling.
 */
export function useIncrementalRows(stream: MessageStreamItem[]): MessageStreamItem[] {
  const [previousTopKey, setPreviousTopKey] = useState<string>();
  const newRowCount = previousTopKey
    ? stream.findIndex(item => getItemKey(item) === previousTopKey)
    : 0;
  const hiddenRowCount = Math.max(0, newRowCount - ROWS_PER_FRAME);
  const topItem = stream[hiddenRowCount];
  const topKey = topItem && getItemKey(topItem);

  if (hiddenRowCount === 0 && topKey !== previousTopKey) setPreviousTopKey(topKey);
  useEffect(() => {
    if (hiddenRowCount === 0) return;
    const frame = requestAnimationFrame(() => setPreviousTopKey(topKey));
    return () => cancelAnimationFrame(frame);
  }, [hiddenRowCount, topKey]);

  return hiddenRowCount === 0 ? stream : stream.slice(hiddenRowCount);
}
