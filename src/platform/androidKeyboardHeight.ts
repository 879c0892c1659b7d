import {type DerivedValue, useSharedValue} from 'react-native-reanimated';

/** Always 0, because `KeyboardAvoidingRoot` only shrinks the app on Android. */
export const useAndroidKeyboardHeight = (): DerivedValue<number> => useSharedValue(0);
