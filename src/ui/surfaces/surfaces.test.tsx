/*
 * Presses rows and panels that it finds by accessibility role or text, then counts the handler
 * calls. This covers both what screen readers are offered and which handler receives a press.
 * Rerenders keep the same mocks, so call counts carry over between the steps of a test.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import {Text as BareText} from 'react-native';
import Button from '#/ui/buttons/Button';
import {render} from '#/ui/testing/render';
import ListContent from './ListContent';
import Panel from './Panel';

test('a row with a press handler is one button, otherwise its controls are accessible', () => {
  const onPress = jest.fn();
  const onPressFollow = jest.fn();
  render(<ListContent middleSlot="Ada" onPress={onPress} />);
  fireEvent.press(screen.getByRole('button', {name: 'Ada'}));
  expect(onPress).toHaveBeenCalledTimes(1);

  screen.rerender(<ListContent middleSlot="Ada" onPress={onPress} disabled />);
  fireEvent.press(screen.getByRole('button', {name: 'Ada'}));
  // Still 1 from the press above: the disabled row keeps its button role but ignores the press.
  expect(onPress).toHaveBeenCalledTimes(1);

  screen.rerender(
    <ListContent
      middleSlot="Ada"
      rightSlot={<BareText onPress={onPressFollow}>Follow</BareText>}
    />,
  );
  // The row itself must not have the button role here, or it would hide the control inside it from
  // screen readers.
  expect(screen.queryByRole('button')).toBeNull();
  fireEvent.press(screen.getByText('Follow'));
  expect(onPressFollow).toHaveBeenCalledTimes(1);
});

test('pressing the control of a pressable row doesn’t press the row', () => {
  const [open, follow] = [jest.fn(), jest.fn()];
  render(
    <ListContent
      middleSlot="Ada"
      onPress={open}
      rightControl={<Button onPress={follow}>Follow</Button>}
    />,
  );
  fireEvent.press(screen.getByRole('button', {name: 'Follow'}));
  // The order is `[open, follow]`, so the press reached the control and not the row around it.
  expect([open, follow].map(press => press.mock.calls.length)).toEqual([0, 1]);
  fireEvent.press(screen.getByRole('button', {name: 'Ada'}));
  expect(open).toHaveBeenCalledTimes(1);
});

test('a panel shows the given button component instead of the default button', () => {
  const onActionPress = jest.fn();
  render(<Panel title="Queue closed" onActionPress={onActionPress} />);
  fireEvent.press(screen.getByRole('button', {name: 'Button'}));
  expect(onActionPress).toHaveBeenCalledTimes(1);

  screen.rerender(
    <Panel title="x" onActionPress={onActionPress} buttonComponent={<BareText>Mine</BareText>} />,
  );
  expect(screen.getByText('Mine')).toBeTruthy();
  // `onActionPress` is still passed, so a default button would be found here if it were rendered.
  expect(screen.queryByRole('button')).toBeNull();
});
