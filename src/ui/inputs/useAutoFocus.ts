import {NavigationContext, type ParamListBase} from '@react-navigation/native';
import type {NativeStackNavigationProp} from '@react-navigation/native-stack';
import {type RefObject, use, useEffect} from 'react';
import {Platform, type TextInput} from 'react-native';

/**
 * Focuses a text field when its screen opens. On iPhones, `autoFocus` would open the keyboard in
 * the middle of the screen's animation, which would stutter. So there, this hook focuses the field
 * after the animation. Returns the value for the field's `autoFocus`.
 */
export function useAutoFocus(field: RefObject<TextInput | null>, isEnabled = true): boolean {
  const screen = use(NavigationContext) as NativeStackNavigationProp<ParamListBase> | undefined;
  const shouldWait = isEnabled && Platform.OS === 'ios';
  useEffect(() => {
    if (!shouldWait) return;
    const stopListening = screen?.addListener('transitionEnd', ({data}) => {
      if (data.closing) return;
      // Only focus the field once. When the player returns, iOS restores the keyboard itself.
      stopListening?.();
      field.current?.focus();
    });
    return stopListening;
  }, [shouldWait, screen, field]);
  return isEnabled && !shouldWait;
}
