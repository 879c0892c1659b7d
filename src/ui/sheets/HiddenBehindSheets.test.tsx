import {act, renderHook} from '@testing-library/react-native';
import {useState} from 'react';
import {render} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {HiddenBehindSheets} from './HiddenBehindSheets';
import {useSheetVisibility} from './useSheetVisibility';

function openSheet() {
  const sheet = renderHook(() => {
    const [isVisible, setVisible] = useState(true);
    return useSheetVisibility({isVisible, onClose: () => setVisible(false)});
  });
  act(() => sheet.result.current.onAnimate(-1, 0));
  return sheet;
}

test('hides screens from screen readers until all sheets have closed or unmounted', () => {
  const screens = render(
    <HiddenBehindSheets isCovered={false}>
      <Text>Screen</Text>
    </HiddenBehindSheets>,
  );
  const isHeard = () => screens.queryByText('Screen') !== null;
  expect(isHeard()).toBe(true);
  const [first, second] = [openSheet(), openSheet()];
  expect(isHeard()).toBe(false);
  act(() => first.result.current.onDismiss());
  expect(isHeard()).toBe(false);
  // The screen that opened the second sheet closes while the sheet is open.
  second.unmount();
  expect(isHeard()).toBe(true);
});
