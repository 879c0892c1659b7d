import type {ReactNode} from 'react';
import {type GestureResponderEvent, TouchableOpacity} from 'react-native';

/** How long a touch rests on a row of a list before the row takes it for a press, in ms. */
export const PRESS_IN_HIGHLIGHT_DELAY = 150;

type Props = {
  onPress?: (event: GestureResponderEvent) => void;
  children?: ReactNode;
};

/** The part of a card that can be pressed; it doesn't dim. */
export default function CardActionArea({onPress, children}: Props) {
  return (
    <TouchableOpacity
      accessible={onPress !== undefined}
      focusable={onPress !== undefined}
      accessibilityRole={onPress && 'button'}
      activeOpacity={1}
      onPress={onPress}
    >
      {children}
    </TouchableOpacity>
  );
}
