import {useRef, useState} from 'react';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';

/**
 * Returns a function that checks whether the player means the friend request that is now next to a
 * button, and not the one that was there before. The name of the button must include its row.
 */
export function useIntendedAnswers(requestCount: number) {
  // Count only removals, because new requests are added at the end and don't move the others.
  const [list, setList] = useState({requestCount, removals: 0});
  if (requestCount !== list.requestCount) {
    const isRemoval = requestCount < list.requestCount;
    setList({requestCount, removals: list.removals + Number(isRemoval)});
  }
  const hasJustMoved = useHasJustChanged(`${list.removals}`, {isFrequent: true});

  const lastAnswer = useRef({button: '', time: -Infinity});
  return function isIntended(button: string): boolean {
    const time = performance.now();
    const elapsedMs = time - lastAnswer.current.time;
    const isDoubleTap = elapsedMs < 350;
    // Players who press the same button twice a second expect the next request in its place.
    const isRepeated = elapsedMs < 1000 && button === lastAnswer.current.button;
    if (isDoubleTap || (hasJustMoved && !isRepeated)) return false;
    lastAnswer.current = {button, time};
    return true;
  };
}
