import {fireEvent, screen} from '@testing-library/react-native';
import {Keyboard, Text} from 'react-native';
import {render} from '#/ui/testing/render';
import {EmojiKeyboardProvider, useEmojiKeyboard} from './EmojiKeyboardProvider';
import KeyboardDismissView from './KeyboardDismissView';
import {readFrames} from './KeyboardProvider';

const frame = (screenY: number, height = 300) => ({screenX: 0, width: 390, screenY, height});
const shown = {keyboardHeight: 300, isVisible: true};
const hidden = {keyboardHeight: 0, isVisible: false};

test.each([
  ['slides up', frame(844), frame(544), 250, shown],
  ['slides away', frame(544), frame(844), 250, hidden],
  ['is dragged down', frame(544), frame(600), 0, shown],
  ['stays', frame(544), frame(544), 250, undefined],
  ['comes from nowhere', undefined, frame(844), 250, hidden],
])('the keyboard %s', (_, startCoordinates, endCoordinates, duration, state) => {
  expect(readFrames({startCoordinates, endCoordinates, duration})).toEqual(state);
});

test('a tap beside the controls puts both keyboards away', () => {
  const dismiss = jest.spyOn(Keyboard, 'dismiss');
  function Composer() {
    const {isOpen, open} = useEmojiKeyboard();
    return <Text onPress={open}>{isOpen ? 'emoji' : 'closed'}</Text>;
  }
  render(
    <EmojiKeyboardProvider>
      <KeyboardDismissView>
        <Composer />
        <Text>Beside</Text>
      </KeyboardDismissView>
    </EmojiKeyboardProvider>,
  );
  fireEvent.press(screen.getByText('closed'));
  fireEvent.press(screen.getByText('Beside'));
  expect(screen.getByText('closed')).toBeTruthy();
  expect(dismiss).toHaveBeenCalledTimes(1);
});
