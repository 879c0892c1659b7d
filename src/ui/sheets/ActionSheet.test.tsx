/*
 * Renders whole sheets and checks how they react to screen readers, taps and scrolling. The hook
 * that controls visibility is mocked, so `open` presents each sheet by hand through a ref that the
 * tests share. `scrollTo` is mocked too, so that its calls can be counted.
 */
import {type BottomSheetModal, BottomSheetModalProvider} from '@gorhom/bottom-sheet';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {createRef, type ReactElement} from 'react';
import {Platform} from 'react-native';
import SelectDropdown from '#/ui/controls/SelectDropdown';
import {render} from '#/ui/testing/render';
import ActionSheet from './ActionSheet';

const mockSheet = createRef<BottomSheetModal>();
// The mocked hook ignores `isVisible` and returns no event handlers, so a sheet opens only when
// `open` calls `present` on this ref.
jest.mock('./useSheetVisibility', () => ({useSheetVisibility: () => ({ref: mockSheet})}));

const mockScrollTo = jest.fn();
jest.mock('react-native-reanimated', () => ({
  __esModule: true,
  ...jest.requireActual('react-native-reanimated'),
  // The factory runs during the imports, before `mockScrollTo` has its value, so the mock is
  // looked up only when `scrollTo` is called.
  scrollTo: () => mockScrollTo(),
}));

function open(sheet: ReactElement) {
  jest.useFakeTimers();
  render(<BottomSheetModalProvider>{sheet}</BottomSheetModalProvider>);
  act(() => mockSheet.current?.present());
  act(() => jest.runOnlyPendingTimers());
}

test.each([
  ['VoiceOver', 'ios', undefined, 'accessibilityTap'],
  ['TalkBack', 'android', [{name: 'activate'}], 'accessibilityAction'],
] as const)('%s users can close a sheet with its backdrop', (_, platform, actions, event) => {
  const os = jest.replaceProperty(Platform, 'OS', platform);
  open(<ActionSheet isVisible onClose={() => {}} title="Rounds" />);
  // The ref is empty until the sheet is mounted, so the spy has to wait for `open`.
  const dismiss = jest.spyOn(mockSheet.current as BottomSheetModal, 'dismiss');
  const closeButton = screen.getByRole('button', {name: 'Close'});
  expect(closeButton.props.accessibilityActions).toEqual(actions);
  fireEvent(closeButton, event);
  expect(dismiss).toHaveBeenCalledTimes(1);
  os.restore();
});

test('a sheet and a dropdown in it react to the first tap while the keyboard is open', () => {
  // The library warns because there are no native views in tests.
  jest.spyOn(console, 'warn').mockImplementation();
  open(
    <ActionSheet isVisible enableScrollView onClose={() => {}}>
      <SelectDropdown items={[{label: 'May', value: 5}]} value={0} setValue={() => {}} />
    </ActionSheet>,
  );
  fireEvent.press(screen.getByRole('combobox'));
  // Without "handled", the first tap only closes the keyboard, and the pressed row doesn't react.
  const taps: unknown[] = [];
  for (let view = screen.getByText('May').parent; view; view = view.parent)
    if ((view.type as unknown) === 'RCTScrollView') taps.push(view.props.keyboardShouldPersistTaps);
  expect(taps).toEqual(['handled', 'handled']);
});

test('a sheet ignores the scroll events that it causes by scrolling its list back', () => {
  jest.spyOn(console, 'warn').mockImplementation();
  open(<ActionSheet isVisible enableScrollView onClose={() => {}} title="Rounds" />);
  const scroll = () =>
    fireEvent.scroll(screen.getByText('Rounds'), {nativeEvent: {contentOffset: {x: 0, y: 40}}});
  // Scrolling back fires another scroll event here. If the sheet reacted to that one too, the two
  // would call each other endlessly.
  mockScrollTo.mockImplementation(scroll);
  scroll();
  expect(mockScrollTo).toHaveBeenCalledTimes(1);
  scroll();
  // If the count stayed at 1, the sheet would still be ignoring events after its own had passed.
  expect(mockScrollTo).toHaveBeenCalledTimes(2);
});
