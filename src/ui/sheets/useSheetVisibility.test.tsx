import {act, renderHook} from '@testing-library/react-native';
import {useSheetVisibility} from './useSheetVisibility';

test('a redraw brings no new callbacks: with those the library puts back a sheet that has just left', () => {
  const {result} = renderHook(() => useSheetVisibility({isVisible: true, onClose() {}}));
  const callbacks = result.current;
  act(() => callbacks.onAnimate(-1, 0));
  act(() => callbacks.onDismiss());
  expect(result.current).toEqual(callbacks);
});
