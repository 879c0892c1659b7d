import {useEffect, useState} from 'react';

/** Users need this time to notice a change before they press a button. */
const CHANGE_MS = 700;
/** Used for rows that move often, because a longer pause would ignore too many intended presses. */
const FREQUENT_CHANGE_MS = 250;
/** Slow double taps take this long. */
export const DOUBLE_TAP_MS = 400;

/**
 * Whether a value has just changed, such as the name of a button's action or the order of a list.
 * Buttons should then ignore presses for a moment, because the user might have meant what was there
 * before. The first value doesn't count as a change. Set `isFrequent` for rows that move often.
 */
export function useHasJustChanged(value: string | undefined, {isFrequent = false} = {}): boolean {
  const durationMs = isFrequent ? FREQUENT_CHANGE_MS : CHANGE_MS;
  const [current, setCurrent] = useState({value, isRecentChange: false});
  if (value !== undefined && value !== current.value) {
    setCurrent({value, isRecentChange: current.value !== undefined});
  }
  useEffect(() => {
    if (!current.isRecentChange) return;
    const timer = setTimeout(() => setCurrent({...current, isRecentChange: false}), durationMs);
    return () => clearTimeout(timer);
  }, [current, durationMs]);
  return current.isRecentChange;
}

/**
 * Whether a page or sheet has just opened. Its buttons should then ignore presses that were meant
 * for the screen below, such as the second tap of the double tap that has opened it. Set
 * `hasOpenedItself` if the user didn't open the page, because they first have to notice it.
 */
export function useHasJustMounted({hasOpenedItself = false} = {}): boolean {
  const durationMs = hasOpenedItself ? CHANGE_MS : DOUBLE_TAP_MS;
  const [hasJustMounted, setHasJustMounted] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setHasJustMounted(false), durationMs);
    return () => clearTimeout(timer);
  }, [durationMs]);
  return hasJustMounted;
}
