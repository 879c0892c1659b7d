/*
 * Feeds the hook a measurement of 2000 and expects the window's width anyway, because `onLayout`
 * is undefined unless the app runs on a desktop.
 */
import {act, renderHook} from '@testing-library/react-native';
import {Dimensions, type LayoutChangeEvent} from 'react-native';
import {useListWidth} from './useListWidth';

test('a list on a phone fits the window, even if it was measured before the phone was rotated back', () => {
  const {result} = renderHook(useListWidth);
  const rotated = {nativeEvent: {layout: {width: 2000}}} as LayoutChangeEvent;
  act(() => result.current.onLayout?.(rotated));
  expect(result.current.listWidth).toBe(Dimensions.get('window').width);
});
