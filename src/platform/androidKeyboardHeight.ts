import {type DerivedValue, useSharedValue} from 'react-native-reanimated';

/** Always 0. On iOS and in browsers, `KeyboardAvoidingRoot` doesn't shrink the app. */
export const useAndroidKeyboardHeight = (): DerivedValue<number> => useSharedValue(0);
