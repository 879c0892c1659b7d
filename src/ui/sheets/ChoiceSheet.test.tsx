/*
 * Checks when a choice reacts to a press, by changing the options of a sheet and moving fake
 * timers forward. `onClose` does nothing here, so the sheet stays open after a press.
 */
import {BottomSheetModalProvider} from '@gorhom/bottom-sheet';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {render} from '#/ui/testing/render';
import {ChoiceSheet} from './ChoiceSheet';

const pressed: string[] = [];

function Sheet({options, isVisible = true}: {options: string[]; isVisible?: boolean}) {
  const choices = options.map(key => ({key, text: key, onPress: () => pressed.push(key)}));
  return (
    <BottomSheetModalProvider>
      <ChoiceSheet isVisible={isVisible} onClose={() => {}} choices={choices} />
    </BottomSheetModalProvider>
  );
}

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
const press = (option: string) => fireEvent.press(screen.getByText(option));

test('ignores presses just after its options have changed, unless they changed while it was closed', () => {
  jest.useFakeTimers();
  render(<Sheet options={['Follow']} isVisible={false} />);
  // The list is mounted only now, so "Follow" was never its content and the first press counts.
  screen.rerender(<Sheet options={['Add friend']} />);
  pass(0);
  press('Add friend');
  // `splice(0)` also empties the record for the checks below.
  expect(pressed.splice(0)).toEqual(['Add friend']);

  screen.rerender(<Sheet options={['Accept', 'Decline']} />);
  press('Decline');
  pass(600);
  press('Decline');
  expect(pressed).toEqual([]);
  // The change is now 700 ms old. The press at 600 ms was ignored, but didn't start the wait anew.
  pass(100);
  press('Accept');
  expect(pressed).toEqual(['Accept']);
});
