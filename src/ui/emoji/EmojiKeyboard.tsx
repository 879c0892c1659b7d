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

/** Time for the system's keyboard to come up over the emoji. */
const HANDOVER_MS = 600;

/**
 * The emoji in the place of Android's keyboard, and as high. The panel fills what the keyboard
 * leaves of that room in every frame, so the composer stands still while they change places.
 */
export function EmojiKeyboard({renderContent, inputRef, insertWord}: Props) {
  const {isOpen, close, keyboardSize} = useEmojiKeyboard();
  const {bottom} = useSafeAreaInsets();
  const lift = useAndroidKeyboardHeight();
  const room = useSharedValue(0);
  /** Of the keyboard that was last up, and a bar above it. */
  const lastHeight = useRef(0);

  useEffect(() => {
    const shown = Keyboard.addListener('keyboardDidShow', () => {
      lastHeight.current = lift.get();
    });
    return () => shown.remove();
  }, [lift]);

  useEffect(() => {
    if (isOpen) {
      const height = Math.max(lastHeight.current, lift.get() + bottom, keyboardSize + bottom);
      lastHeight.current = height;
      room.set(lift.get() > 0 ? height : withTiming(height, KEYBOARD_TIMING));
      Keyboard.dismiss();
    } else {
      const wait = inputRef.current?.isFocused() ? HANDOVER_MS : 0;
      const leave = withTiming(0, {...KEYBOARD_TIMING, reduceMotion: ReduceMotion.System});
      // The wait is no motion: it holds where motion is reduced too.
      room.set(withDelay(wait, leave, ReduceMotion.Never));
    }
  }, [isOpen, keyboardSize, bottom, inputRef, lift, room]);

  // Like any keyboard it gives way to the back button, and to another keyboard.
  useEffect(() => {
    if (!isOpen) return;
    const shown = Keyboard.addListener('keyboardDidShow', close);
    const back = BackHandler.addEventListener('hardwareBackPress', () => {
      close();
      return true;
    });
    return () => {
      shown.remove();
      back.remove();
    };
  }, [isOpen, close]);

  const style = useAnimatedStyle(() => ({
    height: Math.max(room.value - lift.value, DEVICE_BOTTOM_INSET - lift.value, bottom),
  }));
  return (
    <>
      {renderContent?.()}
      <Animated.View testID="emojiPanel" style={[{overflow: 'hidden'}, style]}>
        <EmojiList onEmojiPress={insertWord} />
      </Animated.View>
    </>
  );
}
