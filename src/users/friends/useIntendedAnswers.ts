import {useRef} from 'react';

/**
 * Returns a function that checks whether the player means the friend request that is now next to a
 * button, and not the one that was there before. The name of the button must include its row.
 */
export function useIntendedAnswers() {
  const lastAnswer = useRef({button: '', time: -Infinity});
  return function isIntended(button: string, hasRowJustMoved: boolean): boolean {
    const time = performance.now();
    const elapsedMs = time - lastAnswer.current.time;
    const isDoubleTap = elapsedMs < 350;
    // Players who press the same button twice a second expect the next request in its place.
    const isRepeated = elapsedMs < 1000 && button === lastAnswer.current.button;
    if (isDoubleTap || (hasRowJustMoved && !isRepeated)) return false;
    lastAnswer.current = {button, time};
    return true;
  };
}
