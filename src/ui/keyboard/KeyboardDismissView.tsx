import type {ReactNode} from 'react';
import {
  type GestureResponderEvent,
  Keyboard,
  Platform,
  Pressable,
  type StyleProp,
  View,
  type ViewStyle,
} from 'react-native';
import {useEmojiKeyboard} from './EmojiKeyboardProvider';

type Props = {
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  testID?: string;
};

/**
 * Closes the system's keyboard and the emoji keyboard when the user presses this view, but not when
 * a child such as a button handles the press.
 */
export default function KeyboardDismissView({
  children,
  style,
  contentContainerStyle,
  testID,
}: Props) {
  const {close} = useEmojiKeyboard();
  const dismiss = (event: GestureResponderEvent) => {
    if (isOnTextField(event)) return;
    Keyboard.dismiss();
    close();
  };
  return (
    <View style={[{flex: 1}, style]} testID={testID}>
      <Pressable
        accessible={false}
        tabIndex={-1}
        onPress={dismiss}
        style={[{flex: 1, cursor: 'auto'}, contentContainerStyle]}
      >
        {children}
      </Pressable>
    </View>
  );
}

/**
 * Returns whether the user pressed a text field, which must not close the keyboard. Phones don't
 * report such a press to this view, so only browsers need this check.
 */
const isOnTextField = (event: GestureResponderEvent) =>
  Platform.OS === 'web' && (event.target as unknown as Element).matches('input, textarea');
