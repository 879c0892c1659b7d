import {type DerivedValue, useSharedValue} from 'react-native-reanimated';

/** How far `AboveKeyboard` has lifted the app, frame by frame: only on Android at all. */
export const useKeyboardLift = (): DerivedValue<number> => useSharedValue(0);
