/*
 * Checks how the hook replaces the word at the cursor per platform, using a fake field that only
 * counts calls of `clear`.
 */
import {act, renderHook} from '@testing-library/react-native';
import {Platform, type TextInput} from 'react-native';
import {useComposerInput} from './useComposerInput';

test.each([
  ['on Android, clears the field before a word is replaced', 'android', 9, 'Hi @Nick ', 1],
  ["on Android, doesn't clear the field if the new word is too long", 'android', 8, 'Hi @ni', 0],
  ['on iPhones, replaces a word without clearing the field', 'ios', 9, 'Hi @Nick ', 0],
] as const)('%s', (_, platform, maxLength, expectedText, timesCleared) => {
  jest.useFakeTimers();
  const os = jest.replaceProperty(Platform, 'OS', platform);
  const {result} = renderHook(() => useComposerInput(false, 'Hi @ni', maxLength));
  const clear = jest.fn();
  result.current.inputRef.current = {clear} as unknown as TextInput;
  act(() => result.current.onSelectionChange({nativeEvent: {selection: {start: 6}}}));
  act(() => {
    result.current.replaceWord('@Nick');
    // On iPhones, the replacement is delayed, so run its timer before checking the text.
    jest.runOnlyPendingTimers();
  });
  expect(result.current.autocompleteState.value).toBe(expectedText);
  expect(clear).toHaveBeenCalledTimes(timesCleared);
  os.restore();
  jest.useRealTimers();
});
