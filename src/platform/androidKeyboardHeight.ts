import {type DerivedValue, useSharedValue} from 'react-native-reanimated';

/** How far `KeyboardAvoidingRoot` has lifted the app, frame by frame: only on Android at all. */
export const useAndroidKeyboardHeight = (): DerivedValue<number> => useSharedValue(0);
