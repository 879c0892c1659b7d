/*
 * Renders chips, radio buttons and selects, and checks them the way a screen reader finds them, by
 * role, name and state. Callbacks are Jest mocks, so a press is reported but the props stay as
 * they were. What changes on screen after a press therefore comes from a control's own state, and
 * new props arrive only through `rerender`.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import {render} from '#/ui/testing/render';
import Chip from './Chip';
import Radio from './Radio';
import Select, {getListHeight} from './Select';
import SelectDropdown from './SelectDropdown';

test('handles presses on a chip and on its icon separately, unless the chip is disabled', () => {
  const onPress = jest.fn();
  const onRemove = jest.fn();
  const chip = (disabled: boolean) => (
    <Chip
      label="EU"
      disabled={disabled}
      onPress={onPress}
      interactiveSlotIcon={1}
      interactiveSlotLabel="Remove EU"
      onInteractiveSlotPress={onRemove}
    />
  );
  render(chip(false));
  fireEvent.press(screen.getByText('EU'));
  fireEvent.press(screen.getByRole('button', {name: 'Remove EU'}));
  // If a press on the icon also reached the chip, the first count would be 2.
  expect([onPress.mock.calls.length, onRemove.mock.calls.length]).toEqual([1, 1]);

  screen.rerender(chip(true));
  // `queryByRole` throws when several elements match, so null means that neither the chip nor its
  // icon is still a button.
  expect(screen.queryByRole('button')).toBeNull();
});

test('describes a disabled radio button to screen readers and ignores presses', () => {
  const onPress = jest.fn();
  render(<Radio selected disabled onPress={onPress} accessibilityLabel="Captain" />);
  // The query already checks the state: it throws unless a radio button with this name is both
  // checked and disabled.
  fireEvent.press(screen.getByRole('radio', {name: 'Captain', checked: true, disabled: true}));
  expect(onPress).not.toHaveBeenCalled();
});

test('opens a select, reports the chosen item with its index and closes the select', () => {
  const onValueChange = jest.fn();
  render(<Select value="Daily" items={['Daily', 'Weekly']} onValueChange={onValueChange} />);
  fireEvent.press(screen.getByRole('combobox', {expanded: false}));
  expect(screen.getByRole('combobox', {expanded: true})).toBeTruthy();
  fireEvent.press(screen.getByText('Weekly'));
  expect(onValueChange).toHaveBeenCalledWith('Weekly', 1);
  expect(screen.getByRole('combobox', {expanded: false})).toBeTruthy();
  // `map` also passes the index and the array, so a second parameter of `getListHeight` could
  // change these results.
  expect([143, 300].map(getListHeight)).toEqual([150, 220]);
});

test('removes old items of a select even if two of them had the same name', () => {
  const select = (...items: string[]) => <Select value="" items={items} />;
  render(select('Season', 'Cup', 'Cup'));
  // Drops one item and swaps the others. If the names alone were used as React keys, the repeated
  // "Cup" could leave an old item behind.
  screen.rerender(select('Cup', 'Season'));
  const drawn = JSON.stringify(screen.toJSON());
  expect(drawn.match(/"(Cup|Season)"/g)).toEqual(['"Cup"', '"Season"']);
});

test('shows the selected item of a dropdown and reports a newly selected value', () => {
  const items = [
    {label: 'January', value: 1},
    {label: 'May', value: 5},
  ];
  const setValue = jest.fn();
  render(<SelectDropdown items={items} value={5} setValue={setValue} />);
  expect(screen.getByText('May')).toBeTruthy();
  fireEvent.press(screen.getByRole('combobox'));
  fireEvent.press(screen.getByText('January'));
  expect(setValue).toHaveBeenCalledWith(1);
  // `value` is still 5, so "January" could only come from a list that stayed open.
  expect(screen.queryByText('January')).toBeNull();
});
