/*
 * Drives the emoji keyboard under fake timers and checks how its state and the panel's height
 * change over time. Each test renders a small composer that hands the hook's result to the test,
 * which then opens and closes the keyboard through the real provider.
 */
import {act, screen} from '@testing-library/react-native';
import type {RefObject} from 'react';
import type {TextInput} from 'react-native';
import {getAnimatedStyle, ReducedMotionConfig, ReduceMotion} from 'react-native-reanimated';
import {EmojiKeyboardProvider, useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {render} from '#/ui/testing/render';
import {CoverableScreen, coverScreen} from '../../../tests/CoverableScreen';
import {EmojiKeyboard} from './EmojiKeyboard';
import {EmojiKeyboardLayout} from './EmojiKeyboardLayout';

/**
 * Reports focus, so closing takes the branch that waits 600 ms before the panel shrinks. An
 * unfocused input would make the delay 0.
 */
const focusedField = {current: {isFocused: () => true}} as RefObject<TextInput | null>;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([ReduceMotion.Never, ReduceMotion.Always])(
  'keeps the height of the emoji panel until the keyboard is open (reduced motion: %s)',
  mode => {
    // Hide the warning that Reanimated logs when the reduced motion setting is overridden.
    jest.spyOn(console, 'warn').mockImplementation();
    let emoji: ReturnType<typeof useEmojiKeyboard>;
    function Composer() {
      emoji = useEmojiKeyboard();
      return <EmojiKeyboard inputRef={focusedField} insertWord={() => {}} />;
    }
    render(
      <EmojiKeyboardProvider>
        <ReducedMotionConfig mode={mode} />
        <Composer />
      </EmojiKeyboardProvider>,
    );
    const heightAfter = (ms: number) => {
      act(() => jest.advanceTimersByTime(ms));
      return getAnimatedStyle(screen.getByTestId('emojiPanel') as never).height;
    };
    act(() => emoji.open());
    expect(heightAfter(500)).toBe(248);
    act(() => emoji.close());
    // 500 ms after closing, the 600 ms delay is still running. The next check comes at 1000 ms,
    // when the delay and the closing animation are over.
    expect(heightAfter(500)).toBe(248);
    expect(heightAfter(500)).toBe(0);
  },
);

test('closes when another screen covers the composer, because Back would close it there', () => {
  let emoji: ReturnType<typeof useEmojiKeyboard>;
  function Composer() {
    emoji = useEmojiKeyboard();
    return <EmojiKeyboardLayout inputRef={focusedField} insertWord={() => {}} />;
  }
  render(
    <EmojiKeyboardProvider>
      <CoverableScreen>
        <Composer />
      </CoverableScreen>
    </EmojiKeyboardProvider>,
  );
  const isOpen = () => emoji.isOpen;
  act(() => emoji.open());
  expect(isOpen()).toBe(true);
  // Losing focus runs the cleanup of the layout's focus effect, and that cleanup is `close`
  // itself.
  coverScreen();
  expect(isOpen()).toBe(false);
});
