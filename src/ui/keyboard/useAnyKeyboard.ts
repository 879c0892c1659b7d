import {useEffect, useState} from 'react';
import {Keyboard, Platform} from 'react-native';
import {useEmojiKeyboard} from './EmojiKeyboardProvider';
import {useKeyboard} from './KeyboardProvider';

/** Combines the states of the system's keyboard and the emoji keyboard. */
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
    /**
     * The space that a view must leave for the keyboard. For Android's own keyboard this is 0,
     * because the whole app makes room for it.
     */
    height: emoji.isOpen ? emoji.keyboardSize : keyboardHeight,
  };
}
