import {createContext, type ReactNode, use} from 'react';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {useToggle} from '#/ui/hooks/useToggle';
import {sizing} from '#/ui/theme/tokens';

const doNothing = () => {};

export const EmojiKeyboardContext = createContext({
  isOpen: false,
  /** The height of the emoji keyboard without the bottom inset. */
  keyboardSize: 0,
  toggle: doNothing,
  open: doNothing,
  close: doNothing,
});

/** Stores whether the emoji keyboard is open. The whole app shares this state. */
export function EmojiKeyboardProvider({children}: {children: ReactNode}) {
  const [isOpen, toggle, open, close] = useToggle();
  const keyboardSize = sizing(62) - useSafeAreaInsets().bottom;
  return (
    <EmojiKeyboardContext value={{isOpen, keyboardSize, toggle, open, close}}>
      {children}
    </EmojiKeyboardContext>
  );
}

export const useEmojiKeyboard = () => use(EmojiKeyboardContext);
