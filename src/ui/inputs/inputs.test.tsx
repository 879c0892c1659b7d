/*
 * Tests the text fields through their rendered props and callbacks, and the height for browsers by
 * calling its function directly, because the rendered fields use the styles for phones. The
 * `SearchInput` group runs on fake timers, and each of its tests starts with a newly rendered
 * screen and cleared mocks.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {useState} from 'react';
import {PixelRatio, TextInput as PlatformTextInput, StyleSheet} from 'react-native';
import {render} from '#/ui/testing/render';
import {CoverableScreen} from '../../../tests/CoverableScreen';
import InputField from './InputField';
import SearchInput from './SearchInput';
import TextInput, {getFieldHeight} from './TextInput';

// Lines are 24 high. A content height of 60 is 2.5 lines and rounds up to 3, which makes 72. A
// height of 100 rounds up to 5 lines, which `maxLines` cuts to 3. In the last row, the limit of 1
// gives way to the minimum of 2, which makes 48.
test.each([
  ["one line if it isn't multiline", {multiline: false, contentHeight: 90}, 24],
  ['at least one line', {contentHeight: 0}, 24],
  ['at least `numberOfLines`', {contentHeight: 20, numberOfLines: 3}, 72],
  ['whole lines for wrapped text', {contentHeight: 60}, 72],
  ['at most `maxLines`', {contentHeight: 100, maxLines: 3}, 72],
  [
    '`numberOfLines` if `maxLines` is smaller',
    {contentHeight: 100, numberOfLines: 2, maxLines: 1},
    48,
  ],
])('calculates the height of a field: %s', (_, measures, height) => {
  // `measures` comes last, so that the first row can turn `multiline` off.
  expect(getFieldHeight({lineHeight: 24, multiline: true, ...measures})).toBe(height);
});

test('only limits the height of a multiline field on phones, where the field grows by itself', () => {
  // The field scales its line height with the user's font size, so the expected height has to
  // scale too.
  const line = 24 * PixelRatio.getFontScale();
  const getFieldStyle = () => StyleSheet.flatten(screen.getByTestId('field').props.style);
  render(<TextInput testID="field" multiline numberOfLines={2} maxLines={5} value="Hello" />);
  expect(getFieldStyle()).toMatchObject({minHeight: 2 * line, maxHeight: 5 * line});
  expect(getFieldStyle().height).toBeUndefined();
  // An empty field is limited to one line, but `numberOfLines` still wins, so both limits become
  // two lines.
  screen.rerender(<TextInput testID="field" multiline numberOfLines={2} maxLines={5} value="" />);
  expect(getFieldStyle()).toMatchObject({minHeight: 2 * line, maxHeight: 2 * line});
});

test('truncates a long placeholder on the screen but not for screen readers', () => {
  // Exactly the maximum length, so it stays whole. One more character gets it cut to 35 and three
  // dots.
  const whole = 'x'.repeat(35);
  render(<TextInput placeholder={whole} />);
  expect(screen.getByPlaceholderText(whole)).toBeTruthy();
  screen.rerender(<TextInput placeholder={`${whole}y`} />);
  // Both queries must find the same element: the field shows the short text and keeps the whole
  // one as its label.
  expect(screen.getByPlaceholderText(`${whole}...`)).toBe(screen.getByLabelText(`${whole}y`));
});

test('aligns text by its language, so that Arabic starts on the right', () => {
  render(<TextInput testID="field" />);
  expect(StyleSheet.flatten(screen.getByTestId('field').props.style).textAlign).toBe('auto');
});

// `autoCorrect` isn't passed and defaults to true, so this also checks that `secureInput` turns it
// off.
test('hides the characters of a secure field even if it is multiline', () => {
  render(<InputField placeholder="Password" secureInput multiline />);
  expect(screen.getByPlaceholderText('Password').props).toMatchObject({
    secureTextEntry: true,
    multiline: false,
    autoCorrect: false,
  });
});

test('on iPhones, a search gets the focus once, when the animation of its screen has ended', () => {
  render(
    <CoverableScreen>
      <SearchInput autoFocus />
    </CoverableScreen>,
  );
  const field = screen.getByPlaceholderText('Search');
  const {focus} = screen.UNSAFE_getByType(PlatformTextInput).instance;
  // The native prop must stay off, because the hook focuses the field itself after the transition.
  expect(field.props.autoFocus).toBe(false);
  // The counts are totals, so the order of the rows matters. The second `appear` must not add a
  // call, because the listener has removed itself by then.
  for (const [event, timesFocused] of [
    ['disappear', 0],
    ['appear', 1],
    ['appear', 1],
  ] as const) {
    // `fireEvent` also searches the ancestors of the field for a handler, so the event can reach
    // the screen around it.
    fireEvent(field, event);
    expect(focus).toHaveBeenCalledTimes(timesFocused);
  }
});

describe('SearchInput', () => {
  const onChangeText = jest.fn();
  const onClearText = jest.fn();
  // Returns the reported texts and the number of clears, so that one assertion also catches
  // unexpected calls.
  const calls = () => [onChangeText.mock.calls.flat(), onClearText.mock.calls.length];
  // Wrapped in `act`, because the callbacks that the timers run update state.
  const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  const type = (text: string) => fireEvent.changeText(screen.getByPlaceholderText('Search'), text);

  /** Rerenders with new callbacks after every search, like most screens do. */
  function Screen() {
    // The value is never read. Setting it is just a way to rerender.
    const [, setFound] = useState('');
    return (
      <SearchInput
        onChangeText={text => {
          onChangeText(text);
          setFound(text);
        }}
        onClearText={() => onClearText()}
      />
    );
  }

  beforeEach(() => {
    // Must come before rendering, so that the delay uses the fake timers from the start.
    jest.useFakeTimers();
    jest.clearAllMocks();
    render(<Screen />);
  });
  afterEach(() => jest.useRealTimers());

  test('reports the text once after the user has stopped typing', () => {
    // Each pause is 1 ms shorter than the default delay of 300 ms, so each letter has to restart
    // the delay.
    for (const text of ['a', 'ad', 'ada']) {
      type(text);
      wait(299);
    }
    expect(calls()).toEqual([[], 0]);
    wait(1);
    // The report has rerendered the screen with new callbacks, which must not cause a second
    // report.
    wait(2000);
    expect(calls()).toEqual([['ada'], 0]);
  });

  test('reports the text immediately on submit', () => {
    type('ada');
    fireEvent(screen.getByPlaceholderText('Search'), 'submitEditing');
    // No time has passed, so this report can't come from the delay.
    expect(calls()).toEqual([['ada'], 0]);
  });

  test('reports a cleared text immediately and again after the delay', () => {
    type('ada');
    // Lets the typed text be reported first, so that the later calls come from clearing.
    wait(300);
    fireEvent.press(screen.getByRole('button', {name: 'Clear'}));
    expect(onClearText).toHaveBeenCalledTimes(1);
    wait(300);
    expect(onClearText).toHaveBeenCalledTimes(2);
    // The field is empty and never got a focus event, so the button disappears.
    expect(screen.queryByRole('button')).toBeNull();
  });

  test('reports only once if the cleared field was empty', () => {
    // An empty field shows the clear button only while it has focus.
    fireEvent(screen.getByPlaceholderText('Search'), 'focus');
    fireEvent.press(screen.getByRole('button', {name: 'Clear'}));
    wait(300);
    // There was no text to remove, so no delayed report follows the immediate one.
    expect(calls()).toEqual([[], 1]);
  });
});
