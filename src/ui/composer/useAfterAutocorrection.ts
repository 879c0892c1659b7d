import {useLayoutEffect} from 'react';
import {Platform} from 'react-native';
import {useDebounce} from '#/core/hooks/useDebounce';

/** iPhones report a corrected text within this time after a press. */
const CORRECTION_MS = 20;

/**
 * Returns a function that calls `callback` when the text field has reported its final text. On
 * iPhones, a press also accepts the suggested correction of the last word, but the text field
 * reports the corrected text only after `onPress`. Without the delay, the app would send the
 * uncorrected text, and the corrected text would reappear in the empty field.
 */
export function useAfterAutocorrection<A extends unknown[]>(
  callback: (...args: A) => void,
): (...args: A) => void {
  const callLater = useDebounce(callback, CORRECTION_MS);
  // If the composer closes before, don't wait any longer. Use a layout effect, because composers
  // save their drafts in the cleanup of normal effects, and must know by then that the text was
  // sent.
  useLayoutEffect(() => () => void callLater.flush(), [callLater]);
  return Platform.OS === 'ios' ? callLater : callback;
}
