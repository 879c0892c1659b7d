import {useReanimatedKeyboardAnimation} from 'react-native-keyboard-controller';
import {type DerivedValue, useDerivedValue} from 'react-native-reanimated';

/**
 * Returns the height of Android's keyboard as an animated value. `KeyboardAvoidingRoot` shrinks the
 * app by the same height.
 */
export function useAndroidKeyboardHeight(): DerivedValue<number> {
  const {height} = useReanimatedKeyboardAnimation();
  return useDerivedValue(() => Math.abs(height.value));
}
