import {useIsFocused} from '@react-navigation/native';
import {type ReactNode, type RefObject, useEffect} from 'react';
import {Platform, type TextInput} from 'react-native';
import {backButton} from '#/platform/backButton';
import {isDesktop} from '#/platform/desktop';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {EmojiKeyboard} from './EmojiKeyboard';
import {EmojiPicker} from './EmojiPicker';

type Props = {
  children?: ReactNode;
  inputRef: RefObject<TextInput | null>;
  insertWord: (text: string) => void;
};

/** Places a composer above the emoji keyboard, which closes when the composer's screen is left. */
export function EmojiKeyboardLayout({children, inputRef, insertWord}: Props) {
  const {isOpen, close} = useEmojiKeyboard();
  const isFocused = useIsFocused();
  // Also close the keyboard when another screen covers this one. On Android, the keyboard would
  // otherwise still receive the back button.
  useEffect(() => (isFocused ? close : undefined), [isFocused, close]);
  // On Android, `EmojiKeyboard` itself listens to the back button.
  const shouldListen = isFocused && isOpen && isDesktop;
  useEffect(() => (shouldListen ? backButton.onPress(close) : undefined), [shouldListen, close]);
  return Platform.OS === 'android' ? (
    <EmojiKeyboard renderContent={() => children} inputRef={inputRef} insertWord={insertWord} />
  ) : (
    <EmojiPicker onEmojiPress={insertWord}>{children}</EmojiPicker>
  );
}
