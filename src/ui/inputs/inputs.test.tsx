import {act, fireEvent, screen} from '@testing-library/react-native';
import {useState} from 'react';
import {PixelRatio, StyleSheet} from 'react-native';
import {render} from '#/ui/testing/render';
import InputField from './InputField';
import SearchInput from './SearchInput';
import TextInput, {getFieldHeight} from './TextInput';

test.each([
  ['one line, whatever it holds', {multiline: false, contentHeight: 90}, 24],
  ['never less than a line', {contentHeight: 0}, 24],
  ['at least so many lines', {contentHeight: 20, numberOfLines: 3}, 72],
  ['whole lines as the text wraps', {contentHeight: 60}, 72],
  ['at most so many lines', {contentHeight: 100, maxLines: 3}, 72],
  ['back to the least once it is emptied', {contentHeight: 100, numberOfLines: 2, maxLines: 1}, 48],
])('a field is as high as %s', (_, measures, height) => {
  expect(getFieldHeight({lineHeight: 24, multiline: true, ...measures})).toBe(height);
});

test('a phone may fit a field of several lines to its text', () => {
  const line = 24 * PixelRatio.getFontScale();
  const looks = () => StyleSheet.flatten(screen.getByTestId('field').props.style);
  render(<TextInput testID="field" multiline numberOfLines={2} maxLines={5} value="Hello" />);
  expect(looks()).toMatchObject({minHeight: 2 * line, maxHeight: 5 * line});
  expect(looks().height).toBeUndefined();
  screen.rerender(<TextInput testID="field" multiline numberOfLines={2} maxLines={5} value="" />);
  expect(looks()).toMatchObject({minHeight: 2 * line, maxHeight: 2 * line});
});

test('a long placeholder is cut for the eye and whole for the ear', () => {
  const whole = 'x'.repeat(35);
  render(<TextInput placeholder={whole} />);
  expect(screen.getByPlaceholderText(whole)).toBeTruthy();
  screen.rerender(<TextInput placeholder={`${whole}y`} />);
  expect(screen.getByPlaceholderText(`${whole}...`)).toBe(screen.getByLabelText(`${whole}y`));
});

test('what is typed in Arabic begins on the right, also on Android', () => {
  render(<TextInput testID="field" />);
  expect(StyleSheet.flatten(screen.getByTestId('field').props.style).textAlign).toBe('auto');
});

test('a secret is hidden even in a field that would have several lines', () => {
  render(<InputField placeholder="Password" secureInput multiline />);
  expect(screen.getByPlaceholderText('Password').props).toMatchObject({
    secureTextEntry: true,
    multiline: false,
    autoCorrect: false,
  });
});

describe('a search', () => {
  const onChangeText = jest.fn();
  const onClearText = jest.fn();
  const calls = () => [onChangeText.mock.calls.flat(), onClearText.mock.calls.length];
  const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  const type = (text: string) => fireEvent.changeText(screen.getByPlaceholderText('Search'), text);

  /** Rerenders with new callbacks after every search, like most screens do. */
  function Screen() {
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
    jest.useFakeTimers();
    jest.clearAllMocks();
    render(<Screen />);
  });
  afterEach(() => jest.useRealTimers());

  test('is told of once, when nobody types any more', () => {
    for (const text of ['a', 'ad', 'ada']) {
      type(text);
      wait(299);
    }
    expect(calls()).toEqual([[], 0]);
    wait(1);
    wait(2000);
    expect(calls()).toEqual([['ada'], 0]);
  });

  test('is told of at once when it is sent', () => {
    type('ada');
    fireEvent(screen.getByPlaceholderText('Search'), 'submitEditing');
    expect(calls()).toEqual([['ada'], 0]);
  });

  test('is cleared at once, and again after the delay', () => {
    type('ada');
    wait(300);
    fireEvent.press(screen.getByRole('button', {name: 'Clear'}));
    expect(onClearText).toHaveBeenCalledTimes(1);
    wait(300);
    expect(onClearText).toHaveBeenCalledTimes(2);
    expect(screen.queryByRole('button')).toBeNull();
  });

  test('is cleared once when there is nothing in it', () => {
    fireEvent(screen.getByPlaceholderText('Search'), 'focus');
    fireEvent.press(screen.getByRole('button', {name: 'Clear'}));
    wait(300);
    expect(calls()).toEqual([[], 1]);
  });
});
