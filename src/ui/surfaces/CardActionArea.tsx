import type {ReactNode} from 'react';
import {type GestureResponderEvent, TouchableOpacity} from 'react-native';

/**
 * Delay in ms before a touched element is highlighted, so that it doesn't flash while scrolling.
 * Don't use this delay in `ListContent`. Most taps are shorter, so rows would seem to ignore them.
 */
export const PRESS_IN_HIGHLIGHT_DELAY = 150;

type Props = {
  onPress?: (event: GestureResponderEvent) => void;
  children?: ReactNode;
};

/** The pressable part of a card. It doesn't dim when pressed. */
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
