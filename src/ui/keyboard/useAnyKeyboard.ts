import {useEffect, useState} from 'react';
import {Keyboard, Platform} from 'react-native';
import {useEmojiKeyboard} from './EmojiKeyboardProvider';
import {useKeyboard} from './KeyboardProvider';

/** The system's keyboard and the emoji keyboard, taken together. */
export function useAnyKeyboard() {
  const emoji = useEmojiKeyboard();
  const {isVisible, keyboardHeight} = useKeyboard();
  const [isAndroidKeyboardOpen, setIsAndroidKeyboardOpen] = useState(false);
  useEffect(() => {
    if (Platform.OS !== 'android') return;
    const showListener = Keyboard.addListener('keyboardDidShow', () =>
      setIsAndroidKeyboardOpen(true),
    );
    const hideListener = Keyboard.addListener('keyboardDidHide', () =>
      setIsAndroidKeyboardOpen(false),
    );
    return () => {
      showListener.remove();
      hideListener.remove();
    };
  }, []);
  return {
    isEmojiOpen: emoji.isOpen,
    isAndroidKeyboardOpen,
    isAnyKeyboardOpen: emoji.isOpen || isVisible || isAndroidKeyboardOpen,
    /** What a view has to make room for. For Android's own keyboard the whole app does. */
    height: emoji.isOpen ? emoji.keyboardSize : keyboardHeight,
  };
}
