import {useReanimatedKeyboardAnimation} from 'react-native-keyboard-controller';
import {type DerivedValue, useDerivedValue} from 'react-native-reanimated';

/** How far `KeyboardAvoidingRoot` has lifted the app, frame by frame. */
export function useAndroidKeyboardHeight(): DerivedValue<number> {
  const {height} = useReanimatedKeyboardAnimation();
  return useDerivedValue(() => Math.abs(height.value));
}
