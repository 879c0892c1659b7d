import {useReanimatedKeyboardAnimation} from 'react-native-keyboard-controller';
import {type DerivedValue, useDerivedValue} from 'react-native-reanimated';

/** Returns the animated height by which `KeyboardAvoidingRoot` currently shrinks the app. */
export function useAndroidKeyboardHeight(): DerivedValue<number> {
  const {height} = useReanimatedKeyboardAnimation();
  return useDerivedValue(() => Math.abs(height.value));
}
