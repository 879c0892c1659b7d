/*
 * Checks how keyboard frames turn into a keyboard state and how views follow that state. The table
 * calls `parseKeyboardFrames` directly. The last group renders the provider, emits keyboard events
 * to it and reads the margin that the content ends up with, so it also covers the path from event
 * to layout. Between them, one test covers closing the keyboards by a tap.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {DeviceEventEmitter, Dimensions, Keyboard, Text} from 'react-native';
import {getAnimatedStyle} from 'react-native-reanimated';
import {SafeAreaInsetsContext} from 'react-native-safe-area-context';
import {render} from '#/ui/testing/render';
import {EmojiKeyboardProvider, useEmojiKeyboard} from './EmojiKeyboardProvider';
import KeyboardAwareView from './KeyboardAwareView';
import KeyboardDismissView from './KeyboardDismissView';
import KeyboardProvider, {parseKeyboardFrames} from './KeyboardProvider';

/**
 * With the default height of 300, a `screenY` of 544 is an open keyboard on a screen 844 high, and
 * 844 is one just below it.
 */
const frame = (screenY: number, height = 300) => ({screenX: 0, width: 390, screenY, height});
const nowhere = {screenX: 0, width: 0, screenY: 0, height: 0};
const shown = {keyboardHeight: 300, isVisible: true};
const hidden = {keyboardHeight: 0, isVisible: false};

// Two rows depend on details. A drag from 544 to 600 goes down like a hiding keyboard, and only
// its duration of 0 keeps it shown. Without a start frame the start counts as 0, so an end at 844
// is a move down and gives the hidden state.
test.each([
  ['slides up', frame(844), frame(544), 250, shown],
  ['slides away', frame(544), frame(844), 250, hidden],
  ['is dragged down', frame(544), frame(600), 0, shown],
  ["doesn't move", frame(544), frame(544), 250, undefined],
  ['is hidden, without a start frame', undefined, frame(844), 250, hidden],
  ['stays hidden because a hardware keyboard is used', frame(844, 0), frame(844), 250, undefined],
  ['fades in', nowhere, frame(544), 250, shown],
  ['fades out', frame(544), nowhere, 250, hidden],
])(
  'reads the frames of a keyboard that %s',
  (_, startCoordinates, endCoordinates, duration, state) => {
    expect(parseKeyboardFrames({startCoordinates, endCoordinates, duration})).toEqual(state);
  },
);

test('closes both keyboards when the user taps outside of the controls', () => {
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
  // `open` turns this label into "emoji", and the press beside it has to turn it back.
  fireEvent.press(screen.getByText('closed'));
  fireEvent.press(screen.getByText('Beside'));
  expect(screen.getByText('closed')).toBeTruthy();
  expect(dismiss).toHaveBeenCalledTimes(1);
});

describe('while the iPhone keyboard moves', () => {
  const screenHeight = Dimensions.get('window').height;
  const open = frame(screenHeight - 300);
  const closed = frame(screenHeight);
  // Differs from `open` only in `screenX`. `parseKeyboardFrames` compares vertical positions
  // alone, so it sees no movement between the two.
  const besidePage = {...open, screenX: 390};

  beforeEach(() => {
    // The fake timers have to be in place before rendering, because `move` advances them by hand.
    jest.useFakeTimers();
    render(
      <SafeAreaInsetsContext value={{top: 47, bottom: 34, left: 0, right: 0}}>
        <KeyboardProvider>
          <KeyboardAwareView>
            <Text>Message</Text>
          </KeyboardAwareView>
        </KeyboardProvider>
      </SafeAreaInsetsContext>,
    );
  });
  afterEach(() => jest.useRealTimers());

  const move = (event: string, startCoordinates: typeof open, endCoordinates: typeof open) => {
    const frames = {startCoordinates, endCoordinates, duration: 250};
    act(() => DeviceEventEmitter.emit(`keyboardWill${event}`, frames));
    // 500 ms outlasts the 350 ms of `KEYBOARD_TIMING`, so the margin is read at rest and not
    // halfway.
    act(() => jest.advanceTimersByTime(500));
    return getAnimatedStyle(screen.getByText('Message').parent?.parent as never).marginBottom;
  };

  test('moves content above the keyboard without adding the safe area twice', () => {
    // The keyboard's 300 less the bottom inset of 34, which the safe area already leaves free.
    expect(move('ChangeFrame', closed, open)).toBe(266);
    expect(move('ChangeFrame', open, closed)).toBe(0);
  });

  test('follows a keyboard that opens and closes together with its page', () => {
    move('ChangeFrame', besidePage, open);
    expect(move('Show', besidePage, open)).toBe(266);
    move('ChangeFrame', open, besidePage);
    expect(move('Hide', open, besidePage)).toBe(0);
  });

  test('ignores the empty frames of a locked phone', () => {
    move('Show', closed, open);
    // These frames end with a height of 0, which `parseKeyboardFrames` reads as hidden, so they
    // must not reach it if the margin is to stay.
    expect(move('ChangeFrame', nowhere, nowhere)).toBe(266);
  });

  test('leaves no space for the hidden keyboard of a player with a hardware keyboard', () => {
    // Start and end are equal, so the previous hidden state stays, although the frame has a height
    // of 300.
    expect(move('Show', closed, closed)).toBe(0);
  });
});
