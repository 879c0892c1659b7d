import {type BottomSheetModal, BottomSheetModalProvider} from '@gorhom/bottom-sheet';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {createRef} from 'react';
import {render} from '#/ui/testing/render';
import ActionSheet from './ActionSheet';

const mockSheet = createRef<BottomSheetModal>();
jest.mock('./useSheet', () => ({useSheet: () => ({ref: mockSheet})}));

test('VoiceOver closes a sheet by what lies behind it', () => {
  jest.useFakeTimers();
  render(
    <BottomSheetModalProvider>
      <ActionSheet isVisible onClose={() => {}} title="Rounds" />
    </BottomSheetModalProvider>,
  );
  act(() => mockSheet.current?.present());
  act(() => jest.runOnlyPendingTimers());
  const dismiss = jest.spyOn(mockSheet.current as BottomSheetModal, 'dismiss');
  fireEvent(screen.getByRole('button', {name: 'Close'}), 'accessibilityTap');
  expect(dismiss).toHaveBeenCalledTimes(1);
});
