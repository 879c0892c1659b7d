import {type ReactNode, type RefObject, useEffect, useRef} from 'react';
import {BackHandler, Keyboard, type TextInput} from 'react-native';
import Animated, {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {useAndroidKeyboardHeight} from '#/platform/androidKeyboardHeight';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {KEYBOARD_TIMING} from '#/ui/keyboard/KeyboardProvider';
import {DEVICE_BOTTOM_INSET} from '#/ui/surfaces/BottomInsetProvider';
import {EmojiList} from './EmojiList';

type Props = {
  renderContent?: () => ReactNode;
  inputRef: RefObject<TextInput | null>;
  insertWord: (text: string) => void;
};

/** How long the emoji panel stays open while the system's keyboard opens, in ms. */
const HANDOVER_MS = 600;

/**
 * Shows emoji instead of Android's keyboard, at the same height. While one replaces the other, the
 * emoji panel fills the space that the keyboard leaves free, so that the composer doesn't move.
 */
export function EmojiKeyboard({renderContent, inputRef, insertWord}: Props) {
  const style = usePanelStyle(inputRef);
  useCloseListeners();
  return (
    <>
      {renderContent?.()}
      <Animated.View testID="emojiPanel" style={[{overflow: 'hidden'}, style]}>
        <EmojiList onEmojiPress={insertWord} />
      </Animated.View>
    </>
  );
}

/**
 * Returns the animated height of the emoji panel. The panel fills the part of `totalHeight` that
 * the system's keyboard doesn't cover.
 */
function usePanelStyle(inputRef: Props['inputRef']) {
  const {isOpen, keyboardSize} = useEmojiKeyboard();
  const {bottom} = useSafeAreaInsets();
  const keyboardHeight = useAndroidKeyboardHeight();
  /** The space below the composer, which the emoji panel and the system's keyboard share. */
  const totalHeight = useSharedValue(0);
  /**
   * The height of the keyboard or emoji panel that was open last. The emoji panel opens with at
   * least this height.
   */
  const lastHeight = useRef(0);

  useEffect(() => {
    const showListener = Keyboard.addListener('keyboardDidShow', () => {
      lastHeight.current = keyboardHeight.get();
    });
    return () => showListener.remove();
  }, [keyboardHeight]);

  useEffect(() => {
    if (isOpen) {
      const height = Math.max(
        lastHeight.current,
        keyboardHeight.get() + bottom,
        keyboardSize + bottom,
      );
      lastHeight.current = height;
      const isReplacingKeyboard = keyboardHeight.get() > 0;
      totalHeight.set(isReplacingKeyboard ? height : withTiming(height, KEYBOARD_TIMING));
      Keyboard.dismiss();
    } else {
      const delay = inputRef.current?.isFocused() ? HANDOVER_MS : 0;
      const closeAnimation = withTiming(0, {...KEYBOARD_TIMING, reduceMotion: ReduceMotion.System});
      // Keep the delay for users who reduce motion. Only the closing animation is skipped for them.
      totalHeight.set(withDelay(delay, closeAnimation, ReduceMotion.Never));
    }
  }, [isOpen, keyboardSize, bottom, inputRef, keyboardHeight, totalHeight]);

  return useAnimatedStyle(() => ({
    // Even while both keyboards are closed, the composer must stay above the bottom inset.
    height: Math.max(
      totalHeight.value - keyboardHeight.value,
      DEVICE_BOTTOM_INSET - keyboardHeight.value,
      bottom,
    ),
  }));
}

/** Closes the emoji keyboard when the back button is pressed or the system's keyboard opens. */
function useCloseListeners() {
  const {isOpen, close} = useEmojiKeyboard();
  useEffect(() => {
    if (!isOpen) return;
    const showListener = Keyboard.addListener('keyboardDidShow', close);
    const backListener = BackHandler.addEventListener('hardwareBackPress', () => {
      close();
      return true;
    });
    return () => {
      showListener.remove();
      backListener.remove();
    };
  }, [isOpen, close]);
}
