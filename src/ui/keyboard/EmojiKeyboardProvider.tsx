import {createContext, type ReactNode, use} from 'react';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {useToggle} from '#/ui/hooks/useToggle';
import {sizing} from '#/ui/theme/tokens';

const doNothing = () => {};

export const EmojiKeyboardContext = createContext({
  isOpen: false,
  toggle: doNothing,
  open: doNothing,
  close: doNothing,
});

/** Whether emoji are offered in place of the keyboard; one flag for the whole app. */
export function EmojiKeyboardProvider({children}: {children: ReactNode}) {
  const [isOpen, toggle, open, close] = useToggle();
  return (
    <EmojiKeyboardContext value={{isOpen, toggle, open, close}}>{children}</EmojiKeyboardContext>
  );
}

export function useEmojiKeyboard() {
  const {bottom} = useSafeAreaInsets();
  return {...use(EmojiKeyboardContext), keyboardSize: sizing(62) - bottom};
}
