/*
 * Checks that the screens count open sheets, although sheets and screens are rendered as separate
 * trees. They share only the counter in the module.
 */
import {act, renderHook} from '@testing-library/react-native';
import {useState} from 'react';
import {render} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {HiddenBehindSheets} from './HiddenBehindSheets';
import {useSheetVisibility} from './useSheetVisibility';

function openSheet() {
  const sheet = renderHook(() => {
    const [isVisible, setVisible] = useState(true);
    // The flag has to go down on closing, or the hook would open the sheet again.
    return useSheetVisibility({isVisible, onClose: () => setVisible(false)});
  });
  // No real sheet is mounted, so its rise is reported by hand. Only then does it count as open.
  act(() => sheet.result.current.onAnimate(-1, 0));
  return sheet;
}

test('hides screens from screen readers until all sheets have closed or unmounted', () => {
  const screens = render(
    <HiddenBehindSheets isCovered={false}>
      <Text>Screen</Text>
    </HiddenBehindSheets>,
  );
  const isAccessible = () => screens.queryByText('Screen') !== null;
  expect(isAccessible()).toBe(true);
  const [first, second] = [openSheet(), openSheet()];
  expect(isAccessible()).toBe(false);
  act(() => first.result.current.onDismiss());
  expect(isAccessible()).toBe(false);
  // The screen that opened the second sheet closes while the sheet is open.
  second.unmount();
  // Unmounting lowers the count from 1 to 0 without `onDismiss`.
  expect(isAccessible()).toBe(true);
});
