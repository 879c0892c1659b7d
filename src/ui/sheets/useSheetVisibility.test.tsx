/*
 * Takes one sheet through opening and dismissal, then compares the hook's results. `toEqual`
 * compares functions by identity, so recreated callbacks would fail.
 */
import {act, renderHook} from '@testing-library/react-native';
import {useSheetVisibility} from './useSheetVisibility';

test('keeps the same callbacks when rerendered, because new ones would reopen a closed sheet', () => {
  const {result} = renderHook(() => useSheetVisibility({isVisible: true, onClose() {}}));
  const callbacks = result.current;
  act(() => callbacks.onAnimate(-1, 0));
  act(() => callbacks.onDismiss());
  expect(result.current).toEqual(callbacks);
});
