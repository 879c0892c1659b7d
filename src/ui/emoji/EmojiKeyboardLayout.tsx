import {type ReactNode, type RefObject, useEffect} from 'react';
import {Platform, type TextInput} from 'react-native';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {EmojiKeyboard} from './EmojiKeyboard';
import {EmojiPicker} from './EmojiPicker';

type Props = {
  children?: ReactNode;
  inputRef: RefObject<TextInput | null>;
  insertWord: (text: string) => void;
};

/** Places a composer above the emoji keyboard, which closes when the composer unmounts. */
export function EmojiKeyboardLayout({children, inputRef, insertWord}: Props) {
  const {close} = useEmojiKeyboard();
  useEffect(() => close, [close]);
  return Platform.OS === 'android' ? (
    <EmojiKeyboard renderContent={() => children} inputRef={inputRef} insertWord={insertWord} />
  ) : (
    <EmojiPicker onEmojiPress={insertWord}>{children}</EmojiPicker>
  );
}
