import {useEffect, useState} from 'react';
import {getItemKey, type MessageStreamItem} from './messageStream';

const ROWS_PER_FRAME = 7;

/**
 * A list draws whatever is put in front of it in one go, and a whole page would hold up a scroll.
 * So it gets older rows a few in each frame.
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
