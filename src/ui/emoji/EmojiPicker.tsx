/*
 * Places an emoji panel under a composer and animates the panel's height and opacity. The open
 * state and the keyboard heights give one target height, and an effect starts both animations
 * again whenever this target or the open state changes. Presses in the list go straight to the
 * caller.
 */
import {type ReactNode, useEffect} from 'react';
import Animated, {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {keepFocusProps} from '#/ui/controls/keepFocusProps';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {KEYBOARD_TIMING, useKeyboard} from '#/ui/keyboard/KeyboardProvider';
import {EmojiList} from './EmojiList';

type Props = {
  children?: ReactNode;
  onEmojiPress?: (text: string) => void;
};

/**
 * Renders a composer with the emoji keyboard below. While the emoji keyboard is closed, an empty
 * panel keeps the composer above the system's keyboard or the bottom inset.
 */
export function EmojiPicker({children, onEmojiPress}: Props) {
  const {style, isEmojiOpen} = useEmojiPickerAnimation();
  return (
    <>
      {children}
      <Animated.View
        {...keepFocusProps}
        testID="emojiPanel"
        style={[{overflow: 'hidden', pointerEvents: isEmojiOpen ? 'auto' : 'none'}, style]}
      >
        <EmojiList onEmojiPress={onEmojiPress} />
      </Animated.View>
    </>
  );
}

function useEmojiPickerAnimation() {
  const {isOpen, keyboardSize} = useEmojiKeyboard();
  const {keyboardHeight} = useKeyboard();
  const {bottom} = useSafeAreaInsets();
  // With a `keyboardSize` of 300 and a bottom inset of 34, the open panel is 334 high. Closed, it
  // is 34 high, or 320 if the system's keyboard takes 320, because the inset isn't added to that
  // height.
  const targetHeight = isOpen ? keyboardSize + bottom : Math.max(keyboardHeight, bottom);

  const height = useSharedValue(0);
  const opacity = useSharedValue(0);
  useEffect(() => {
    height.set(withTiming(targetHeight, KEYBOARD_TIMING));
    opacity.set(withTiming(isOpen ? 1 : 0, KEYBOARD_TIMING));
  }, [targetHeight, isOpen, height, opacity]);
  const style = useAnimatedStyle(() => ({height: height.value, opacity: opacity.value}));
  return {style, isEmojiOpen: isOpen};
}
